import type { ComponentType } from "react";
import type { HomeBlock } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";

/** Actions that sections offer. */
export interface SectionContext {
  navigate(target: NavTarget): void;
  pickGenre(genre: string | null): void;
  retryRow(rowKey: string): void;
  openGuide(): void;
}

type Kind = HomeBlock["kind"];
type BlockOf<Of extends Kind> = Extract<HomeBlock, { kind: Of }>;

export interface SectionProps<Of extends Kind = Kind> {
  block: BlockOf<Of>;
  ctx: SectionContext;
}

const renderers = new Map<Kind, ComponentType<SectionProps>>();

/** The last renderer of a kind draws it. */
export function registerSection<Of extends Kind>(kind: Of, renderer: ComponentType<SectionProps<Of>>): void {
  // The map's key and its renderer's block are always of one kind.
  renderers.set(kind, renderer as unknown as ComponentType<SectionProps>);
}

/** Draws nothing for a kind that has no renderer. */
export function Section({ block, ctx }: SectionProps) {
  const Renderer = renderers.get(block.kind);
  return Renderer ? <Renderer block={block} ctx={ctx} /> : null;
}
