import { config, isProduction } from './config';
import { installationId } from './installationId';

/** What a push carries for the application; the back end decides on the fields. */
export type PushData = Record<string, unknown>;

export interface Push {
  /** Asks for permission. It comes before all others, and before anybody signs in. */
  start(): void;
  /** What the push service calls this device; the back end addresses it by this. Nothing without one. */
  deviceId(): Promise<string | null>;
  /** Reports every push that is tapped, until the returned function is called. */
  onTap(open: (data: PushData) => void): () => void;
  /** Takes away what nobody has tapped yet: it tells of the last user's ranch. */
  forget(): void;
}

const HOURS = 3_600_000;

const notices = new Set<HTMLElement>();

const ownId = () => installationId('pushDeviceId');

/** Draws what a phone's system would draw. */
function notice({ title, body }: { title: string; body: string }, open: () => void) {
  const button = document.createElement('button');
  button.style.cssText =
    'position:fixed;top:12px;right:12px;z-index:99;max-width:320px;padding:14px 18px;border:0;' +
    'border-radius:14px;background:#fff;box-shadow:0 6px 20px #17171729;text-align:left;' +
    'font:15px/22px Rubik-Regular,sans-serif;white-space:pre-line;cursor:pointer';
  button.textContent = `${title}\n${body}`;
  button.onclick = () => {
    button.remove();
    open();
  };
  document.body.append(button);
  notices.add(button);
  setTimeout(() => button.remove(), HOURS);
}

/** Browsers get no pushes, but a developer's do, from the development back end. */
export const push: Push = {
  start() {},
  deviceId: async () => (isProduction ? null : ownId()),
  onTap(open) {
    if (isProduction) return () => {};
    let stream: EventSource | undefined;
    let over = false;
    void ownId().then((id) => {
      if (over) return;
      stream = new EventSource(`${new URL(config.API_URL).origin}/dev/pushes?deviceId=${id}`);
      stream.onmessage = ({ data }) => {
        const { data: carried, ...text } = JSON.parse(data);
        notice(text, () => open(carried));
      };
    });
    return () => {
      over = true;
      stream?.close();
    };
  },
  forget() {
    for (const button of notices) button.remove();
    notices.clear();
  },
};
