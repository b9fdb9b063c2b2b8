/** Runs a few tasks at a time; the others wait in line. */
export function createLimiter(most: number) {
  const waiting: (() => void)[] = [];
  let running = 0;
  return async <Answer>(task: () => Promise<Answer>): Promise<Answer> => {
    if (running >= most) await new Promise<void>(next => void waiting.push(next));
    else running += 1;
    try {
      return await task();
    } finally {
      const next = waiting.shift();
      // Whoever is next takes over this place.
      if (next) next();
      else running -= 1;
    }
  };
}
