import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

type Step = 'entering' | 'leaving';

/** What the person has just asked of a call, as long as it is under way: its button tells that it was pressed. */
export const callStep = kept('callStep', () => {
  const step = createStore<{ readonly is: Step; readonly work: Promise<unknown> } | undefined>(undefined);
  return {
    getSnapshot: step.getSnapshot,
    subscribe: step.subscribe,
    async during<Answer>(is: Step, work: Promise<Answer>): Promise<Answer> {
      const own = { is, work };
      step.set(own);
      const answer = await work;
      if (step.getSnapshot() === own) step.set(undefined);
      return answer;
    },
  };
});
