import { lazy, type ReactNode, Suspense, useEffect, useState } from "react";
import { Linking } from "react-native";
import { appEnv } from "../environment";

const Gallery = lazy(() => import("../../features/gallery/gallery"));

/** A page's own address with the path "/gallery", or the application's scheme with "gallery". */
const GALLERY_LINK = /^\w+:\/\/([^/]+\/)?gallery(?=[?#]|$)/;

/** In the environment "local" the link "gallery" shows all controls in the screens' place. */
export function GalleryLink({ children }: { children: ReactNode }) {
  const [isOpen, setOpen] = useState(false);

  useEffect(() => {
    if (appEnv().name !== "local") return;
    Linking.getInitialURL().then(
      (url) => setOpen(GALLERY_LINK.test(url ?? "")),
      () => {},
    );
  }, []);

  return isOpen ? (
    <Suspense>
      <Gallery />
    </Suspense>
  ) : (
    children
  );
}
