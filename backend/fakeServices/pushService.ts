import type { ServerResponse } from 'node:http';

export interface PushNotification {
  title: string;
  body: string;
  /** What a tap on it hands to the application. */
  data: Record<string, unknown>;
}

/** Stands in for the push service: browsers listen under their device id, and late ones get what waits. */
export class PushService {
  private readonly listeners = new Map<string, ServerResponse>();
  private readonly waiting = new Map<string, PushNotification[]>();

  listen(deviceId: string, stream: ServerResponse) {
    this.listeners.set(deviceId, stream);
    stream.on('close', () => {
      if (this.listeners.get(deviceId) === stream) this.listeners.delete(deviceId);
    });
    stream.write(': listening\n\n');
    for (const push of this.waiting.get(deviceId) ?? []) this.send([deviceId], push);
    this.waiting.delete(deviceId);
  }

  send(deviceIds: string[], push: PushNotification) {
    for (const deviceId of deviceIds) {
      const stream = this.listeners.get(deviceId);
      if (stream) stream.write(`data: ${JSON.stringify(push)}\n\n`);
      else this.waiting.set(deviceId, [...(this.waiting.get(deviceId) ?? []), push]);
    }
  }

  close() {
    for (const stream of this.listeners.values()) stream.end();
  }
}
