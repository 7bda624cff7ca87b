/**
 * Runs jobs that continue after the server has sent the response to a request, such as creating a
 * PDF file.
 */
export class JobsAfterResponse {
  private readonly running = new Map<number, Promise<void>>();

  /** Starts a background job. If the job fails, the error is logged. */
  start(id: number, work: () => Promise<void>) {
    const job = work()
      .catch(console.error)
      .finally(() => this.running.delete(id));
    this.running.set(id, job);
  }

  isRunning(id: number) {
    return this.running.has(id);
  }

  /** Waits until all background jobs have ended. */
  async finish() {
    await Promise.all(this.running.values());
  }
}
