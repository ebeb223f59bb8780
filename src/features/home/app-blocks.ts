/*
 * Adapts the shared home builder to this app in two steps around one call. Before it, channel
 * sections without a card size get one; after it, the targets in heroes and rails are turned into
 * the app's routes. Input objects are copied where something changes, never altered. A separate
 * helper turns failed personal rows into empty ones.
 */
import type { AudienceScreen } from "vyx-common/models/content";
import type { HomeAction, HomeBlock, HomeHero, PersonalRowStates } from "vyx-common/models/home";
import * as library from "vyx-common/models/home";
import { channelsShape } from "../../nav/app-cards";
import { appTarget, withAppTarget } from "../../nav/app-target";

/** Offline, a row that failed is no use to the viewer: it counts as empty. */
export const hideFailedRows = (rows: PersonalRowStates): PersonalRowStates =>
  Object.fromEntries(
    Object.entries(rows).map(([rowKey, state]) =>
      state?.status === "error"
        ? [rowKey, { status: "ready", row: { rowKey, total: 0, items: [] } }]
        : [rowKey, state],
    ),
  );

/**
 * A size that the section already has is kept; the shape is worked out from the items just for
 * channel sections without one.
 */
function withChannelShapes(screen: AudienceScreen): AudienceScreen {
  const lacksShape = ({ type, cardSize }: AudienceScreen["sections"][number]) =>
    type === "channels" && !cardSize;
  // With nothing to fill in, the caller gets the same screen object back, so its identity is kept.
  if (!screen.sections.some(lacksShape)) return screen;
  const sections = screen.sections.map((section) =>
    lacksShape(section) ? { ...section, cardSize: channelsShape(section.items) } : section,
  );
  return { ...screen, sections };
}

const heroInApp = (hero: HomeHero): HomeHero => {
  const action = (from: HomeAction) => withAppTarget(from);
  // An action the hero lacks is left out altogether, not set to undefined.
  return {
    ...hero,
    titleTarget: appTarget(hero.titleTarget),
    ...(hero.primary && { primary: action(hero.primary) }),
    ...(hero.secondary && { secondary: action(hero.secondary) }),
  };
};

function blockInApp(block: HomeBlock): HomeBlock {
  if (block.kind === "hero") return { ...block, hero: heroInApp(block.hero) };
  // Blocks of other kinds pass through as they are.
  if (block.kind !== "rail") return block;
  return { ...block, rail: { ...block.rail, items: block.rail.items.map(withAppTarget) } };
}

/** The home's blocks, with targets as the application's routes take them. */
export const buildHome = (options: library.HomeOptions): HomeBlock[] =>
  library.buildHome({ ...options, screen: withChannelShapes(options.screen) }).map(blockInApp);
