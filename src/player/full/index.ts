export * from "../chrome/chrome-places";
export * from "../chrome/chrome-rules";
