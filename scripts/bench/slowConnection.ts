import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** There and back, in milliseconds. */
const ROUND_TRIP = 150;
/** 4 Mbit/s. */
const BYTES_PER_MS = 500;

/** The way to a back end from the edge of a pasture: all connections share it. */
export async function startSlowConnection(port: number) {
  let bytes = 0;
  let free = 0;

  /** Hands on what comes, in its order, when `arrival` says. */
  function carry(from: Socket, to: Socket, arrival: (chunk: Buffer) => number) {
    const under: (() => void)[] = [];
    const later = (deliver: () => void, at: number) => {
      under.push(deliver);
      setTimeout(() => under.shift()?.(), Math.max(at - performance.now(), 0));
    };
    let last = 0;
    from.on('data', (chunk) => {
      last = arrival(chunk as Buffer);
      later(() => to.write(chunk), last);
    });
    from.on('close', () => later(() => to.destroy(), last));
    from.on('error', () => {});
  }

  const server = createServer((phone) => {
    const connected = performance.now() + ROUND_TRIP;
    const backend = connect(port, '127.0.0.1');
    carry(phone, backend, () => Math.max(performance.now(), connected) + ROUND_TRIP / 2);
    carry(backend, phone, ({ length }) => {
      bytes += length;
      free = Math.max(free, performance.now()) + length / BYTES_PER_MS;
      return free + ROUND_TRIP / 2;
    });
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    /** What has come down it so far. */
    bytes: () => bytes,
    /** How long so much takes at the least. */
    least: (size: number) => ROUND_TRIP + size / BYTES_PER_MS,
    close: () => server.close(),
  };
}
