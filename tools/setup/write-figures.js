// node write-figures.js ICON_SET LIST FOLDER: writes the drawings that the list names as SVG files.
const fs = require("fs");

const [, , iconSet, list, folder] = process.argv;
const size = 'width="512" height="512"'; // at which they are drawn as a part of another drawing
const { icons, width, height } = JSON.parse(fs.readFileSync(iconSet, "utf8"));
const names = fs.readFileSync(list, "utf8").replace(/#.*/g, "").split(/\s+/).filter(Boolean);

for (const name of names) {
  if (!icons[name]) throw new Error(`The icon set has no ${name}.`);
  fs.writeFileSync(
    `${folder}/${name}.svg`,
    `<svg xmlns="http://www.w3.org/2000/svg" ${size} viewBox="0 0 ${width} ${height}">${icons[name].body}</svg>`,
  );
}
