import { kept } from '#shell/kernel/kept.ts';
import type { FirstAction } from '#shell/navigation/navigationServices.ts';

/** The workspace and its shell don't exist yet when somebody chooses. */
const chosen = new Map<string, FirstAction>();

export const chooseFirstAction = (userId: string, action: FirstAction) => void chosen.set(userId, action);

/** What the person wanted to do first. It is told once. */
export const chosenFirstAction = kept('chosenFirstAction', ({ userId }) => ({
  take(): FirstAction | null {
    const action = chosen.get(userId) ?? null;
    chosen.delete(userId);
    return action;
  },
}));
