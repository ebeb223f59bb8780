import { readOptions } from "./options";
import { startService } from "./start";

async function main() {
  const service = await startService(readOptions(process.argv.slice(2), process.env));
  console.log(`Client  ${service.clientUrl}\nAPI     ${service.apiUrl}\nMedia   ${service.mediaUrl}`);
  for (const signal of ["SIGINT", "SIGTERM"] as const) {
    process.once(signal, () => service.stop().then(() => process.exit(0)));
  }
}

main().catch((error) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
