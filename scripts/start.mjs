// `npm start`: everything from a fresh clone to a running client in the browser.
import { startLocalService } from "./local-service.mjs";
import { buildClient, buildContent, buildMedia, fail, installPackages } from "./steps.mjs";

try {
  await installPackages();
  await buildContent();
  await buildMedia();
  await buildClient();
} catch (error) {
  fail(error);
}
startLocalService(process.argv.slice(2));
