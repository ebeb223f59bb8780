/*
 * Holds the genre names in English and Arabic, and a separate shelf order for Arabic.
 */
import type { LocalText } from "vyx-common/models/content";
import { type GenreId, text } from "./records";

/**
 * The record type demands a name for each genre id. The order below is a plain list, so the
 * compiler will not notice a genre left out there; at present both hold the same twelve.
 */
export const GENRES: Readonly<Record<GenreId, LocalText>> = {
  action: text("Action", "أكشن"),
  adventure: text("Adventure", "مغامرات"),
  animation: text("Animation", "رسوم متحركة"),
  comedy: text("Comedy", "كوميديا"),
  crime: text("Crime", "جريمة"),
  documentary: text("Documentary", "وثائقي"),
  drama: text("Drama", "دراما"),
  family: text("Family", "عائلي"),
  fantasy: text("Fantasy", "خيال"),
  romance: text("Romance", "رومانسي"),
  "sci-fi": text("Sci-fi", "خيال علمي"),
  thriller: text("Thriller", "تشويق"),
};

/** Arabic readers meet the drama shelves first. */
export const GENRES_AR_ORDER: readonly GenreId[] = [
  "drama",
  "comedy",
  "family",
  "romance",
  "action",
  "thriller",
  "crime",
  "adventure",
  "animation",
  "documentary",
  "fantasy",
  "sci-fi",
];
