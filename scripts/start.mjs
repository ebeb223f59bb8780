// `npm start`: everything from a fresh clone to a running client in the browser.
import { startLocalService } from "./local-service.mjs";
import { buildClient, buildContent, buildMedia, installPackages, runSteps } from "./steps.mjs";

await runSteps(installPackages, buildContent, buildMedia, buildClient);
startLocalService(process.argv.slice(2));
