// Fails if a file uses what lies in a folder that its own may not use, by the add_folder lines of CMakeLists.txt:
// includes it, declares its class, or adds to a game's namespace. Fails as well if the product includes what is
// only for tests. To be run at the top of the project.
const { execFileSync } = require("child_process");
const fs = require("fs");

// Each folder with all that it may use, itself included.
const usable = new Map();
for (const [, words] of fs.readFileSync("CMakeLists.txt", "utf8").matchAll(/^add_folder\((.*?)\)/gm)) {
  const [folder, ...named] = words.split(/\s+/);
  usable.set(folder, new Set([folder, ...named.flatMap((other) => [...usable.get(other)])]));
}

// A folder within another one is added first.
const folderOf = (file) => [...usable.keys()].find((folder) => file.startsWith(`${folder}/`));
const isForTests = (file) => /\/testing\/|_test\.cpp$/.test(file);

const files = execFileSync("git", ["ls-files", "*.h", "*.cpp"], { encoding: "utf8" })
  .split("\n")
  .filter(folderOf)
  .map((name) => ({ name, folder: folderOf(name), text: fs.readFileSync(name, "utf8") }));

// The folders in which each match of the pattern is found.
function placesOf(pattern) {
  const places = new Map();
  for (const { folder, text } of files) {
    for (const [, name] of text.matchAll(pattern)) places.set(name, (places.get(name) ?? new Set()).add(folder));
  }
  return places;
}
const classes = placesOf(/^ *(?:class|struct|enum|enum class) (\w+)[^;(){]*\{/gm);
const namespaces = placesOf(/^namespace ([\w:]+) \{/gm);
const isOfGame = (namespace) => [...namespaces.get(namespace)].some((folder) => folder.startsWith("games/"));

function report(message) {
  console.error(message);
  process.exitCode = 1;
}

for (const { name, folder, text } of files) {
  const mayUse = (other) => usable.get(folder).has(other);
  for (const [, included] of text.matchAll(/^#include "(.*)"/gm)) {
    if (!mayUse(folderOf(included)) || (isForTests(included) && !isForTests(name)))
      report(`${name} must not include ${included}`);
  }
  for (const [, declared] of text.matchAll(/^(?:class|struct|enum|enum class) (\w+)(?: : [\w:]+)?;/gm)) {
    const places = [...(classes.get(declared) ?? [])]; // none for a library's class
    if (places.length > 0 && !places.some(mayUse)) report(`${name} must not declare ${declared} of ${places}`);
  }
  // What the games store lies in foundation/, under their names.
  if (folder.startsWith("games/") || folder === "foundation") continue;
  for (const [, namespace] of text.matchAll(/^namespace ([\w:]+) \{/gm)) {
    if (isOfGame(namespace)) report(`${name} must not add to the game's namespace ${namespace}`);
  }
}
