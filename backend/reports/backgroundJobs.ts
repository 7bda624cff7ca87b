/** Runs work that continues after the response to its request was sent, such as creating a PDF. */
export class BackgroundJobs {
  private readonly running = new Map<number, Promise<void>>();

  /** Starts a job. Errors are logged. */
  start(id: number, work: () => Promise<void>) {
    const job = work()
      .catch(console.error)
      .finally(() => this.running.delete(id));
    this.running.set(id, job);
  }

  isRunning(id: number) {
    return this.running.has(id);
  }

  /** Waits for all running jobs. */
  async finish() {
    await Promise.all(this.running.values());
  }
}
