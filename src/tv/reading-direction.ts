export {
  isRtl,
  layoutDirection,
  moveAlong,
  nativeScrollX,
  readingDirection,
  scrollOrigin,
} from "../app/layout-direction";
