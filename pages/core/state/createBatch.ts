/** As many as the backend looks up at once. */
const largest = 50;

/** Gathers what is asked for in one go, and answers everybody from one request. */
export function createBatch<Answer>(
  load: (wanted: readonly string[]) => Promise<Answer>,
): (wanted: string) => Promise<Answer> {
  let batch: { readonly wanted: Set<string>; readonly answer: Promise<Answer> } | undefined;

  function begin() {
    const wanted = new Set<string>();
    const answer = Promise.resolve().then(() => {
      if (batch?.wanted === wanted) batch = undefined;
      return load([...wanted]);
    });
    return { wanted, answer };
  }

  return item => {
    if (!batch || batch.wanted.size >= largest) batch = begin();
    batch.wanted.add(item);
    return batch.answer;
  };
}
