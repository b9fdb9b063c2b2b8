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
