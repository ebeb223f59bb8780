const fs = require("node:fs");
const path = require("node:path");

const APP_CONFIG = path.join(__dirname, "..", "app.config.ts");

/** The environment variables that `app.config.ts` reads, with their values: another value makes another bundle. */
exports.buildSettings = () => {
  const names = fs.readFileSync(APP_CONFIG, "utf8").match(/\b[A-Z]+(?:_[A-Z]+)+\b/g) ?? [];
  return [...new Set(names)].map((name) => `${name}=${process.env[name] ?? ""}`);
};
