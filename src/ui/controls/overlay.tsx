import type { ReactNode, RefObject } from "react";
import { AccessibilityInfo, findNodeHandle, Modal, type Text } from "react-native";

interface OverlayProps {
  /** The system's Back. */
  onClose: () => void;
  /** Read out first. */
  heading: RefObject<Text | null>;
  children: ReactNode;
}

/**
 * Lies over a page that neither keys nor readers reach meanwhile, and gives focus back. Android keeps them out of what is
 * behind a window, not behind a view.
 */
export function Overlay({ onClose, heading, children }: OverlayProps) {
  function readHeading() {
    const handle = findNodeHandle(heading.current);
    if (handle) AccessibilityInfo.setAccessibilityFocus(handle);
  }
  return (
    <Modal transparent animationType="none" onRequestClose={onClose} onShow={readHeading}>
      {children}
    </Modal>
  );
}
