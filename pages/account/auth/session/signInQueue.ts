/** Sign-ins happen one after the other, and whoever asks who is signed in waits for their checks. */
export interface SignInQueue {
  run<Outcome>(signIn: () => Promise<Outcome>): Promise<Outcome>;
  settled(): Promise<unknown>;
}

export function createSignInQueue(): SignInQueue {
  let last: Promise<unknown> = Promise.resolve();
  return {
    run(signIn) {
      const outcome = last.then(signIn);
      last = outcome.catch(() => {});
      return outcome;
    },
    settled: () => last,
  };
}
