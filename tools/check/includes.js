// Fails if a file includes one from a folder that its own may not use, by the add_folder lines of CMakeLists.txt,
// or if the product includes what is only for tests. To be run at the top of the project.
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

const files = execFileSync("git", ["ls-files", "*.h", "*.cpp"], { encoding: "utf8" }).split("\n");
for (const file of files.filter(folderOf)) {
  for (const [, included] of fs.readFileSync(file, "utf8").matchAll(/^#include "(.*)"/gm)) {
    const runsUpwards = !usable.get(folderOf(file)).has(folderOf(included));
    if (runsUpwards || (isForTests(included) && !isForTests(file))) {
      console.error(`${file} must not include ${included}`);
      process.exitCode = 1;
    }
  }
}
