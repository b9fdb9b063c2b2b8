/** Runs one operation at a time, in the order they came. Who asks for what is under way gets the answer of that. */
export function createSingleFlight<Answer>(overtaken: () => Answer) {
  let latest: { readonly key: string; readonly answer: Promise<Answer> } | undefined;
  let round = 0;
  return {
    get running(): Promise<Answer> | undefined {
      return latest?.answer;
    },
    run(key: string, operation: () => Promise<Answer>): Promise<Answer> {
      if (latest?.key === key) return latest.answer;
      const before = latest?.answer;
      const own = round;
      const answer = before ? before.then(() => (own === round ? operation() : overtaken())) : operation();
      const flight = { key, answer };
      latest = flight;
      void answer.then(() => {
        if (latest === flight) latest = undefined;
      });
      return answer;
    },
    /** What still waits doesn't begin any more. */
    forget() {
      latest = undefined;
      round++;
    },
  };
}
