import { describe, expect, it } from "vitest";
import { parseXml, XML_MAX_CHARS, XML_MAX_DEPTH } from "./xml";

const nested = (depth: number, inside = "") => `${"<a>".repeat(depth)}${inside}${"</a>".repeat(depth)}`;

it("reads elements, attributes and text as ad servers write them", () => {
  const root = parseXml(`\uFEFF<?xml version="1.0"?>
    <!-- made by <hand> -->
    <v:VAST xmlns:v="urn:x" version = '4.1' a="1" a="2 > 1">
      one<Child/>two<![CDATA[ <b>&amp;</b> ]]><!-- -- --><other:Child x="y">three</other:Child>
    </v:VAST >`);
  expect(root.name).toBe("VAST");
  expect({ ...root.attrs }).toEqual({ "xmlns:v": "urn:x", version: "4.1", a: "2 > 1" });
  expect(root.attrs.constructor).toBeUndefined();
  expect(root.text.trim()).toBe("onetwo <b>&amp;</b>");
  expect(root.children.map(({ name, text }) => [name, text])).toEqual([
    ["Child", ""],
    ["Child", "three"],
  ]);
});

it("decodes references once, and leaves alone those that it doesn't know", () => {
  const decoded = "a&b <>\"' é é 😀 &lt; &nbsp; &#0; &#1114112; & &;";
  const written = "a&amp;b &lt;&gt;&quot;&apos; &#233; &#xE9; &#x1F600; &amp;lt; &nbsp; &#0; &#1114112; & &;";
  expect(parseXml(`<a>${written}</a>`).text).toBe(decoded);
  expect(parseXml(`<a b='${written}'/>`).attrs.b).toBe(decoded);
});

describe("refuses", () => {
  it.each([
    ["", "unexpected end of document"],
    [" <!-- only --> ", "unexpected end of document"],
    ["<a><b></b>", "unexpected end of document"],
    ["text<a/>", "text outside the root element"],
    ["<a/>text", "text outside the root element"],
    ["<a><!-- </a>", "unterminated markup"],
    ["<a><![CDATA[ </a>", "unterminated markup"],
    ["<a/><![CDATA[x]]>", "CDATA outside the root element"],
    ['<!DOCTYPE a [<!ENTITY b "c">]><a>&b;</a>', "document type declarations are not read"],
    ["<a><!ELEMENT b></a>", "document type declarations are not read"],
    ["<x:a></y:a>", "mismatched end tag"],
    ["</a>", "mismatched end tag"],
    ["<a></a b>", "malformed end tag"],
    ["< a/>", "malformed start tag"],
    ['<a b="1"c="2"/>', "malformed start tag"],
    ["<a b=1/>", "malformed start tag"],
    ['<a b="<"/>', "malformed start tag"],
    ["<a/><b/>", "more than one root element"],
    [nested(XML_MAX_DEPTH + 1), "nested too deeply"],
  ])("%j", (text, fault) => {
    expect(() => parseXml(text)).toThrow(`XML: ${fault}`);
  });
});

it("holds against documents made to wear it down", () => {
  expect(parseXml(nested(XML_MAX_DEPTH, "<b/>")).name).toBe("a");
  const longest = `<a>${"&".repeat(XML_MAX_CHARS - 7)}</a>`;
  expect(parseXml(longest).text).toHaveLength(XML_MAX_CHARS - 7);
  expect(() => parseXml(`${longest} `)).toThrow("XML: too long");
  // Work that grows faster than the document would outlast the test.
  for (const part of ["<b c='d'/>", "&#1;", "<!---->", "&a", " ", "<b>x</b>"]) {
    parseXml(`<a>${part.repeat(Math.floor((XML_MAX_CHARS - 7) / part.length))}</a>`);
  }
});
