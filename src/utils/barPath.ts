const RADIUS = 20;
const LEAST_HEIGHT = 5;

/**
 * One bar of a chart as an SVG path, rounded at the top where it is high enough. `y` is the screen
 * position of its value, `zero` that of the zero line.
 */
export function createRoundedBarPath(x: number, y: number, zero: number, width: number) {
  const radius = Math.min(RADIUS, width / 2);
  const height = zero > y ? Math.max(zero - y, LEAST_HEIGHT) : 0;
  const top = zero - height;
  const right = x + width;
  const shoulders =
    height > 2 * radius
      ? [
          `M ${x} ${top + radius}`,
          `Q ${x} ${top}, ${x + radius} ${top}`,
          `L ${right - radius} ${top}`,
          `Q ${right} ${top}, ${right} ${top + radius}`,
        ]
      : [`M ${x} ${top}`, `L ${right} ${top}`];
  return [...shoulders, `L ${right} ${zero}`, `L ${x} ${zero}`, 'Z'].join(' ');
}
