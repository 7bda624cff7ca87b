const RADIUS = 20;
const MIN_HEIGHT = 5;

/**
 * Returns the SVG path of one bar in a bar chart. If the bar is high enough, its top is rounded.
 * `y` is the position of the top of the bar on the screen, and `zero` is the position of the bottom
 * of the chart.
 */
export function createRoundedBarPath(x: number, y: number, zero: number, width: number) {
  const radius = Math.min(RADIUS, width / 2);
  const height = zero > y ? Math.max(zero - y, MIN_HEIGHT) : 0;
  const top = zero - height;
  const right = x + width;
  const topEdge =
    height > 2 * radius
      ? [
          `M ${x} ${top + radius}`,
          `Q ${x} ${top}, ${x + radius} ${top}`,
          `L ${right - radius} ${top}`,
          `Q ${right} ${top}, ${right} ${top + radius}`,
        ]
      : [`M ${x} ${top}`, `L ${right} ${top}`];
  return [...topEdge, `L ${right} ${zero}`, `L ${x} ${zero}`, 'Z'].join(' ');
}
