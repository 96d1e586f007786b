// node make-icons.js ICON_SET CACHE FOLDER SOURCE...: fills the folder with a picture for each of our drawings
// (NAME.svg) and for each figure of the icon set that a list (figures.txt) names. A picture is kept in the cache
// under the checksum of its drawing, so only new and changed drawings are rendered.
const { execFile } = require("child_process");
const crypto = require("crypto");
const fs = require("fs");
const os = require("os");
const path = require("path");
const { promisify } = require("util");

const [, , iconSet, cache, folder, ...sources] = process.argv;
const pictureWidth = 512; // they are drawn smaller than made, on screens of any size

// Name to SVG text.
function readDrawings() {
  const { icons, width, height } = JSON.parse(fs.readFileSync(iconSet, "utf8"));
  const frame = `width="${pictureWidth}" height="${pictureWidth}" viewBox="0 0 ${width} ${height}"`;
  const drawings = new Map();
  for (const source of sources) {
    const add = (name, drawing) => {
      if (drawings.has(name) && drawings.get(name) !== drawing) throw new Error(`${source}: ${name} is taken.`);
      drawings.set(name, drawing);
    };
    const text = fs.readFileSync(source, "utf8");
    if (source.endsWith(".svg")) {
      add(path.basename(source, ".svg"), text);
      continue;
    }
    for (const name of text.replace(/#.*/g, "").split(/\s+/).filter(Boolean)) {
      if (!icons[name]) throw new Error(`${source}: the icon set has no ${name}.`);
      add(name, `<svg xmlns="http://www.w3.org/2000/svg" ${frame}>${icons[name].body}</svg>`);
    }
  }
  return drawings;
}

// A drawing may show others: <image href="NAME.svg"/>.
function checksum(drawings, name) {
  if (!drawings.has(name)) throw new Error(`A drawing shows ${name}, which there is not.`);
  const hash = crypto.createHash("sha256").update(`${pictureWidth} ${drawings.get(name)}`);
  for (const [, shown] of drawings.get(name).matchAll(/href="([\w-]+)\.svg"/g))
    hash.update(checksum(drawings, shown));
  return hash.digest("hex").slice(0, 16);
}

async function render(drawings, names, pictureOf) {
  const workshop = path.join(cache, "new");
  fs.mkdirSync(workshop);
  for (const [name, drawing] of drawings) fs.writeFileSync(`${workshop}/${name}.svg`, drawing);
  const work = async () => {
    while (names.length > 0) {
      const name = names.pop();
      const file = `${workshop}/${name}`;
      await promisify(execFile)("rsvg-convert", ["--width", pictureWidth, "-o", `${file}.png`, `${file}.svg`]);
      fs.renameSync(`${file}.png`, pictureOf(name));
    }
  };
  await Promise.all(os.cpus().map(work));
  fs.rmSync(workshop, { recursive: true });
}

async function main() {
  const drawings = readDrawings();
  const pictureOf = (name) => path.join(cache, `${name}-${checksum(drawings, name)}.png`);
  const missing = [...drawings.keys()].filter((name) => !fs.existsSync(pictureOf(name)));
  if (missing.length > 0) {
    console.log(`Making icons: ${missing.length}`);
    await render(drawings, missing, pictureOf);
  }
  for (const name of drawings.keys()) fs.symlinkSync(pictureOf(name), `${folder}/${name}.png`);
}

main().catch((error) => {
  console.error(error.message);
  process.exit(1);
});
