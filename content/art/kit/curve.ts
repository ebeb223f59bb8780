import { Path2D, PathOp } from "@napi-rs/canvas";

/** x and y; a third member marks a corner that the curve doesn't round. */
export type Point = readonly [number, number, 1?];

/** A closed outline through the points, smooth everywhere but at its corners (a Catmull-Rom spline). */
export function outline(points: readonly Point[]): Path2D {
  const path = new Path2D();
  const at = (index: number) => points[(index + points.length) % points.length] as Point;
  path.moveTo(at(0)[0], at(0)[1]);
  for (let index = 0; index < points.length; index++) {
    const [before, from, to, after] = [at(index - 1), at(index), at(index + 1), at(index + 2)];
    const leave = from[2] ? from : before;
    const arrive = to[2] ? to : after;
    path.bezierCurveTo(
      from[0] + (to[0] - leave[0]) / 6,
      from[1] + (to[1] - leave[1]) / 6,
      to[0] - (arrive[0] - from[0]) / 6,
      to[1] - (arrive[1] - from[1]) / 6,
      to[0],
      to[1],
    );
  }
  path.closePath();
  return path;
}

/** One outline round all of them. */
export function joined(...paths: readonly Path2D[]): Path2D {
  const whole = new Path2D();
  for (const path of paths) whole.op(path, PathOp.Union);
  return whole.asWinding();
}

/** The first outline with the others cut out of it. */
export function pierced(path: Path2D, ...holes: readonly Path2D[]): Path2D {
  const rest = new Path2D(path);
  for (const hole of holes) rest.op(hole, PathOp.Difference);
  return rest.asWinding();
}

export function disc(x: number, y: number, radius: number, stretch = 1): Path2D {
  const path = new Path2D();
  path.ellipse(x, y, radius, radius * stretch, 0, 0, Math.PI * 2);
  return path;
}

export function box(x: number, y: number, w: number, h: number, radius = 0): Path2D {
  const path = new Path2D();
  path.roundRect(x, y, w, h, radius);
  return path;
}

/** The outline of a line of a given thickness, which may taper. */
export function limb(points: readonly (readonly [number, number, number])[]): Path2D {
  const sides = (sign: 1 | -1) =>
    points.map(([x, y, thickness], at): Point => {
      const [fromX, fromY] = points[at - 1] ?? points[at] ?? [0, 0];
      const [toX, toY] = points[at + 1] ?? points[at] ?? [0, 0];
      const length = Math.hypot(toX - fromX, toY - fromY) || 1;
      return [
        x - (sign * (toY - fromY) * thickness) / length / 2,
        y + (sign * (toX - fromX) * thickness) / length / 2,
      ];
    });
  return outline([...sides(1), ...sides(-1).reverse()]);
}

export function polygon(...points: readonly (readonly [number, number])[]): Path2D {
  const path = new Path2D();
  points.forEach(([x, y], at) => {
    if (at === 0) path.moveTo(x, y);
    else path.lineTo(x, y);
  });
  path.closePath();
  return path;
}
