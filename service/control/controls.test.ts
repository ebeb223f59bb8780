import { expect, it } from "vitest";
import { testService } from "../testing/test-service";
import type { LoggedRequest } from "./request-log";

const service = testService();

it("logs every request with what it carried and its status", async () => {
  const device = service.device();
  await device.signIn(null);
  await expect(device.getProfilePolicy("prf_layla")).rejects.toMatchObject({ status: 404 });
  const log = await service.control<LoggedRequest[]>("GET", "requests");
  expect(log.map(({ method, path, status }) => [method, path, status])).toEqual([
    ["POST", "/v1/auth/code", 200],
    ["POST", "/v1/auth/code/verify", 200],
    ["GET", "/v1/me/profiles/prf_layla/policy", 404],
  ]);
  expect(log[0]?.body).toMatchObject({ identifier: "viewer@example.com" });
  expect(log[2]?.headers).toMatchObject({
    authorization: expect.stringMatching(/^Bearer ./),
    "x-client-platform": "android_tv",
    "x-device-id": "device-1",
  });
});

it("responds in the service's place as often as a rule says", async () => {
  const device = service.device();
  await service.control("PUT", "answers", [
    {
      path: "/v1/status",
      status: 503,
      headers: { "retry-after": "3" },
      body: { error: { code: "MAINTENANCE" } },
      times: 1,
    },
    { path: "/v1/status", status: 0, times: 1 },
    { path: "/v1/con*", status: 200, body: "not JSON" },
    { path: "/v1/me", silent: true },
  ]);
  await expect(device.getStatus()).rejects.toMatchObject({ code: "MAINTENANCE", retryAfterMs: 3000 });
  await expect(device.getStatus()).rejects.toMatchObject({ status: 0 });
  expect(await device.getStatus()).toMatchObject({ capabilities: { content: "up" } });
  await expect(device.getConfig()).rejects.toThrow(SyntaxError);
  await expect(device.getMe(AbortSignal.timeout(100))).rejects.toThrow();
});

it("delays what was true when the request arrived", async () => {
  const device = service.device();
  await device.signIn("prf_layla");
  await service.control("PUT", "answers", [{ method: "GET", path: "/v1/me", delayMs: 100 }]);
  const late = device.getMe();
  await new Promise((done) => setTimeout(done, 30));
  await device.setActiveProfile("prf_noor");
  expect((await late).activeProfile?.id).toBe("prf_layla");
});

it("holds a response until the rules change", async () => {
  const device = service.device();
  await device.signIn("prf_noor");
  await service.control("PUT", "answers", [{ method: "GET", path: "/v1/me", held: true }]);
  const held = device.getMe();
  const first = () => Promise.race([held, new Promise((done) => setTimeout(done, 100, "nothing"))]);
  expect(await first()).toBe("nothing");
  await service.control("PUT", "answers", []);
  expect(await first()).toMatchObject({ activeProfile: { id: "prf_noor" } });
});

it("makes the calls of a feature fail that is down, and refuses a misspelt state", async () => {
  const device = service.device();
  await service.control("PATCH", "state", {
    capabilities: { account: "down" },
    config: { toggles: { shorts: "yes" } },
  });
  await expect(device.getMe()).rejects.toMatchObject({ status: 503 });
  expect(await device.getStatus()).toMatchObject({ capabilities: { account: "down", signIn: "up" } });
  expect(await device.getConfig()).toMatchObject({ toggles: { shorts: "yes", reminders: true } });
  await expect(service.control("PATCH", "state", { capabilites: {} })).rejects.toThrow("capabilites");
});

it("signs the next device in without its sign-in screens", async () => {
  const account = { identifier: "viewer@example.com", profileId: "prf_noor" };
  await service.control("POST", "sign-in", { ...account, handOver: true });
  const device = service.device();
  expect((await device.getMe()).activeProfile?.name).toBe("Noor");
  expect((await device.getMe()).activeProfile?.name).toBe("Noor");
  const { accessToken } = await service.control<{ accessToken: string }>("POST", "sign-in", account);
  const headers = { authorization: `Bearer ${accessToken}` };
  const answer = await fetch(`${service.urls().apiUrl}/v1/me`, { headers });
  expect(await answer.json()).toMatchObject({ activeProfile: { name: "Noor" } });
});

it("lets pages of another origin read what the client needs", async () => {
  const { apiUrl } = service.urls();
  const asked = "authorization,x-device-id,if-none-match,cookie";
  const preflight = await fetch(`${apiUrl}/v1/me`, {
    method: "OPTIONS",
    headers: { "access-control-request-headers": asked },
  });
  expect(preflight.headers.get("access-control-allow-headers")).toBe(
    "authorization, x-device-id, if-none-match",
  );
  const refused = await fetch(`${apiUrl}/v1/me`, { headers: { authorization: "Bearer old" } });
  expect(refused.status).toBe(401);
  expect(refused.headers.get("access-control-allow-origin")).toBe("*");
  expect(refused.headers.get("access-control-expose-headers")).toContain("x-session");
});
