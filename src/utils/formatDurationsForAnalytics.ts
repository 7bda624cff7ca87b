// Functions that format durations for analytics events.

const twoDigits = (value: number) => String(value).padStart(2, '0');

export function formatTime(start: number) {
  const seconds = Math.floor((Date.now() - start) / 1000);
  return [Math.floor(seconds / 3600) % 24, Math.floor(seconds / 60) % 60, seconds % 60]
    .map(twoDigits)
    .join(':');
}

export function convertTimeFormat(start: number, end: number) {
  const seconds = Math.trunc((end - start) / 1000);
  return `${Math.trunc(seconds / 60)} minutes and ${seconds % 60} seconds.`;
}
