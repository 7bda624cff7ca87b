/** Tells how the application is used. Nobody waits for it, and it never fails. */
export function trackEvent(_name: string, _properties: Record<string, unknown> = {}): void {}
