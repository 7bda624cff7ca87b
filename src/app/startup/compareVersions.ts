const numbers = (version: string) => version.split('.').map((part) => Number(part) || 0);

/**
 * Compares two version numbers such as "1.10.2". Returns -1 if `a` is older than `b`, 1 if `a` is
 * newer, and 0 if they are equal. Parts that are not numbers count as 0.
 */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const [left, right] = [numbers(a), numbers(b)];
  for (let index = 0; index < Math.max(left.length, right.length); index++) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
}
