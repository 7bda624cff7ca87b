import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** Time in milliseconds that data needs to the server and back on the simulated slow connection. */
const ROUND_TRIP_MS = 150;
/** Speed of the simulated slow connection: 4 Mbit/s. */
const BYTES_PER_MS = 500;

/** Starts a proxy between the app and the server that simulates a slow mobile connection. */
export async function startSlowConnection(port: number) {
  let bytes = 0;
  let bandwidthFreeAt = 0;

  /**
   * Forwards pieces of data in the order in which they came. `arrival` returns the time at which a
   * piece reaches the phone.
   */
  function forward(from: Socket, to: Socket, arrival: (chunk: Buffer) => number) {
    const pendingDeliveries: (() => void)[] = [];
    const deliverAt = (deliver: () => void, at: number) => {
      pendingDeliveries.push(deliver);
      setTimeout(() => pendingDeliveries.shift()?.(), Math.max(at - performance.now(), 0));
    };
    let lastArrival = 0;
    from.on('data', (chunk) => {
      lastArrival = arrival(chunk as Buffer);
      deliverAt(() => to.write(chunk), lastArrival);
    });
    from.on('close', () => deliverAt(() => to.destroy(), lastArrival));
    from.on('error', () => {});
  }

  const server = createServer((phone) => {
    const connected = performance.now() + ROUND_TRIP_MS;
    const backend = connect(port, '127.0.0.1');
    forward(phone, backend, () => Math.max(performance.now(), connected) + ROUND_TRIP_MS / 2);
    forward(backend, phone, ({ length }) => {
      bytes += length;
      bandwidthFreeAt = Math.max(bandwidthFreeAt, performance.now()) + length / BYTES_PER_MS;
      return bandwidthFreeAt + ROUND_TRIP_MS / 2;
    });
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    /** Returns the number of bytes that the simulated phone has received from the server so far. */
    bytes: () => bytes,
    /**
     * Returns the shortest time in milliseconds in which the simulated connection can transfer
     * `size` bytes.
     */
    minDuration: (size: number) => ROUND_TRIP_MS + size / BYTES_PER_MS,
    close: () => server.close(),
  };
}
