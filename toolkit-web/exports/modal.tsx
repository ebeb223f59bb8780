import { useEffect, useRef } from "react";
import type { ModalProps } from "react-native";
import { Modal as WebModal } from "react-native-web";
import { isTV } from "../device";
import BackHandler from "./back-handler";

/** An open dialog takes Back before any screen does. */
export default function Modal(props: ModalProps) {
  const { visible = true, onRequestClose } = props;
  const close = useRef(onRequestClose);
  close.current = onRequestClose;

  useEffect(() => {
    if (!visible || !isTV()) return;
    const subscription = BackHandler.addEventListener("hardwareBackPress", () => {
      close.current?.({} as Parameters<NonNullable<typeof onRequestClose>>[0]);
      return true;
    });
    return () => subscription.remove();
  }, [visible]);

  // Not every screen reader respects `aria-modal`.
  useEffect(() => {
    const page = document.getElementById("root");
    if (!visible || isTV() || !page || page.inert) return;
    page.inert = true;
    return () => {
      page.inert = false;
    };
  }, [visible]);

  return <WebModal {...props} />;
}
