// Written by `content/build.ts`.
declare module "*/.run/content-bundle/index.js" {
  export const bundle: import("./content-bundle-types").ContentBundle;
}
