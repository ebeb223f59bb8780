import { useI18n } from "../../../app/locale-provider";
import { preferredFocus } from "../../../tv/focus-request";
import { TvButton, type TvButtonProps } from "../../../ui/tv/tv-button";
import type { LiveFocus } from "./create-live-focus";
import type { LiveFocusTarget } from "./live-focus-target";
import { useFocusLinks } from "./use-focus-links";

interface LiveButtonProps extends Omit<TvButtonProps, "target" | "links" | "lang" | "ref" | "onFocus"> {
  onFocus?(): void;
  focus: LiveFocus;
  at: LiveFocusTarget;
  /** It has the platform's preferred focus. */
  preferred?: boolean;
}

export function LiveButton({ focus, at, preferred = false, onFocus, ...button }: LiveButtonProps) {
  const { locale } = useI18n();
  const { target, ref, onFocus: note } = focus.bindingOf(at);
  const links = useFocusLinks(focus, at);
  return (
    <TvButton
      {...button}
      ref={ref}
      target={{ ...target, ...preferredFocus(preferred) }}
      links={links}
      lang={locale}
      onFocus={() => {
        note();
        onFocus?.();
      }}
    />
  );
}
