/** Work that goes on after the request that ordered it was answered. */
export class BackgroundJobs {
  private readonly running = new Map<number, Promise<void>>();

  start(id: number, work: () => Promise<void>) {
    const job = work()
      .catch(console.error)
      .finally(() => this.running.delete(id));
    this.running.set(id, job);
  }

  isRunning(id: number) {
    return this.running.has(id);
  }

  async finish() {
    await Promise.all(this.running.values());
  }
}
