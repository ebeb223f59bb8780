const fs = require("node:fs");
const path = require("node:path");
const { getDefaultConfig } = require("expo/metro-config");
const { require: requireTypeScript } = require("tsx/cjs/api");
const { buildSettings } = require("./scripts/build-settings.cjs");

const settings = buildSettings();
const content = requireTypeScript("./content/pack.ts", __filename).packContent(settings);

const toolkit = path.join(__dirname, "toolkit-web");
const toolkitExports = path.join(toolkit, "exports");
const toolkitFiles = new Map(
  fs
    .readdirSync(toolkitExports)
    .filter((file) => !/\.test\.tsx?$/.test(file))
    .map((file) => [file.replace(/\.tsx?$/, ""), path.join(toolkitExports, file)]),
);

const kebab = (name) => name.replace(/([a-z\d])([A-Z])/g, "$1-$2").toLowerCase();

/**
 * In browsers `react-native` is the toolkit. Expo's Babel preset splits such an import into one of
 * react-native-web's files for each name, so these are led to the toolkit's file of that name, where it has one.
 */
function toolkitFile(moduleName) {
  if (moduleName === "react-native" || /^react-native-web(\/dist(\/cjs)?\/index)?$/.test(moduleName)) {
    return path.join(toolkit, "index.ts");
  }
  const name = /^react-native-web\/dist\/(?:cjs\/)?exports\/(\w+)$/.exec(moduleName)?.[1];
  return name && toolkitFiles.get(kebab(name));
}

const config = getDefaultConfig(__dirname);

const within = (folder) => path.join(__dirname, folder, path.sep).replace(/[\\^$.*+?()[\]{}|]/g, "\\$&");
const generated = new RegExp(`^(${within(".run")}(?!content-bundle)|${within("android")})`);
config.resolver.blockList = [config.resolver.blockList ?? [], generated].flat();

config.resolver.resolveRequest = (context, moduleName, platform) => {
  if (content && moduleName === "./built-in-content") return { type: "sourceFile", filePath: content };
  const inside = context.originModulePath.startsWith(toolkit + path.sep);
  const filePath = platform === "web" && !inside ? toolkitFile(moduleName) : undefined;
  return filePath ? { type: "sourceFile", filePath } : context.resolveRequest(context, moduleName, platform);
};

// The settings become part of a module, whose cached version another build may have made.
config.cacheVersion = JSON.stringify(settings);

module.exports = config;
