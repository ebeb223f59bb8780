import { readOptions } from "./options";
import { startService } from "./start";

async function main() {
  const service = await startService(readOptions(process.argv.slice(2), process.env));
  if (service.clientUrl) console.log(`Client  ${service.clientUrl}`);
  console.log(`API     ${service.apiUrl}\nMedia   ${service.mediaUrl}`);
  let isEnding = false;
  const end = () => {
    if (!isEnding) service.stop().then(() => process.exit(0));
    isEnding = true;
  };
  // The last one: the process that started it has ended, however that came about.
  for (const event of ["SIGINT", "SIGTERM", "SIGHUP", "disconnect"]) process.on(event, end);
}

main().catch((error) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
