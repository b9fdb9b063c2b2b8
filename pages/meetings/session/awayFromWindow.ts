import { deriveStore } from '#core/state/deriveStore.ts';
import { quickLock } from '#shell/gates/quickLock.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Whether the person has locked their window, or touched nothing there for so long that they have left it open and gone. */
export const awayFromWindow = kept('awayFromMeetingWindow', ({ use, attention }) =>
  deriveStore(
    { isLocked: use(quickLock), attention },
    ({ isLocked, attention }) => isLocked || attention.isLeft === true,
  ),
);
