export function convertTimeFormat(start: number, end: number) {
  const seconds = Math.trunc((end - start) / 1000);
  return `${Math.trunc(seconds / 60)} minutes and ${seconds % 60} seconds.`;
}
