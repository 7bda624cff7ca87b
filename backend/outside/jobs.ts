/** Work that goes on after the request that ordered it was answered. */
export class Jobs {
  private readonly running = new Set<Promise<void>>();

  start(work: () => Promise<void>) {
    const job = work()
      .catch(console.error)
      .finally(() => this.running.delete(job));
    this.running.add(job);
  }

  async finish() {
    await Promise.all(this.running);
  }
}
