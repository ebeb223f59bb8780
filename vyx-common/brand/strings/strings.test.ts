import { expect, test } from "vitest";
import { type StringTable, strings, type TextKey } from ".";

const { en, ar } = strings;

const keys = Object.keys(en) as TextKey[];
const placeholders = (text: string) => text.match(/\{\w+\}/g)?.toSorted() ?? [];

test.each(Object.entries<StringTable>(strings))("%s has every key with its placeholders", (_, table) => {
  expect(Object.keys(table)).toEqual(keys);
  expect(keys.filter((key) => `${placeholders(en[key])}` !== `${placeholders(table[key])}`)).toEqual([]);
});

test("no text is empty or spells out the product's name", () => {
  const texts = Object.values<StringTable>(strings).flatMap((table) => Object.values(table));
  expect(texts.filter((text) => !text.trim() || /Pandovira|باندوفيرا/.test(text))).toEqual([]);
});

test("no family has lost a text", () => {
  const expected = {
    account: 81,
    app: 2,
    authError: 3,
    colour: 5,
    common: 3,
    consent: 18,
    country: 10,
    create: 23,
    err: 39,
    firstProfile: 9,
    footer: 4,
    goal: 3,
    home: 23,
    kids: 13,
    lang: 2,
    live: 37,
    match: 9,
    matches: 10,
    mystuff: 36,
    nav: 14,
    page: 15,
    passkey: 7,
    password: 19,
    pin: 14,
    player: 74,
    profile: 57,
    rail: 3,
    reset: 10,
    search: 58,
    shorts: 9,
    signin: 33,
    state: 24,
    territory: 2,
    title: 55,
    tvAccount: 1,
    tvHome: 4,
    tvLive: 2,
    tvProfiles: 9,
    tvSearch: 1,
    tvSignin: 25,
    unavailable: 12,
    verify: 13,
    watch: 9,
    whos: 16,
  };
  const textsOf = (family: string) => keys.filter((key) => key.startsWith(`${family}.`));
  const missing = Object.entries(expected).filter(([family, count]) => textsOf(family).length < count);
  expect(missing).toEqual([]);
});

test("a shared link keeps its direction inside Arabic text", () => {
  expect(ar["title.shareMessage"]).toContain("\u200e{url}");
});
