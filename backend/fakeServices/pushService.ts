import type { ServerResponse } from 'node:http';

export interface PushNotification {
  title: string;
  body: string;
  /** Data that the app receives when the user taps the push notification. */
  data: Record<string, unknown>;
}

/**
 * Replaces the push notification services of Google and Apple. A browser receives its push
 * notifications from a stream of server-sent events. If the browser is not connected, the
 * notifications are sent when it connects again.
 */
export class PushService {
  private readonly streams = new Map<string, ServerResponse>();
  private readonly pending = new Map<string, PushNotification[]>();

  connect(deviceId: string, stream: ServerResponse) {
    this.streams.set(deviceId, stream);
    stream.on('close', () => {
      if (this.streams.get(deviceId) === stream) this.streams.delete(deviceId);
    });
    stream.write(': listening\n\n');
    for (const notification of this.pending.get(deviceId) ?? [])
      this.send([deviceId], notification);
    this.pending.delete(deviceId);
  }

  send(deviceIds: string[], notification: PushNotification) {
    for (const deviceId of deviceIds) {
      const stream = this.streams.get(deviceId);
      if (stream) stream.write(`data: ${JSON.stringify(notification)}\n\n`);
      else this.pending.set(deviceId, [...(this.pending.get(deviceId) ?? []), notification]);
    }
  }

  close() {
    for (const stream of this.streams.values()) stream.end();
  }
}
