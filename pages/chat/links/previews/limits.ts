/** Answers the fallback when something takes too long. */
export async function answerWithin<Answer>(
  milliseconds: number,
  work: PromiseLike<Answer>,
  fallback: Answer,
): Promise<Answer> {
  const { promise, resolve } = Promise.withResolvers<Answer>();
  const timer = setTimeout(resolve, milliseconds, fallback);
  try {
    return await Promise.race([work, promise]);
  } finally {
    clearTimeout(timer);
  }
}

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
