/** Keeps what was made last, by its name, and lets go of what nobody asked for in the longest time. */
export function recent<Made>(
  most: number,
  make: (name: string) => Made,
  letGo: (it: Made) => void,
) {
  const kept = new Map<string, Made>();
  return {
    get(name: string): Made {
      const made = kept.get(name) ?? make(name);
      kept.delete(name);
      kept.set(name, made);
      const [oldest] = kept;
      if (kept.size > most && oldest) {
        kept.delete(oldest[0]);
        letGo(oldest[1]);
      }
      return made;
    },
    /** For what turned out to be of no use. */
    forget: (name: string) => kept.delete(name),
    clear() {
      for (const made of kept.values()) letGo(made);
      kept.clear();
    },
  };
}
