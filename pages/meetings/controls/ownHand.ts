import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { hasToAskToSpeak } from '../model/roles.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { meetingSignalService } from '../signals/meetingSignalService.ts';

interface OwnHand {
  readonly participantId: string | undefined;
  readonly isUp: boolean;
  /** Whoever only listens asks for the word with it. */
  readonly asksToSpeak: boolean;
}

interface OwnHandStore extends ReadableStore<OwnHand> {
  toggle(): Promise<void>;
}

/** The person's hand in their meeting. It shows as they want it at once, and the next press takes that back. */
export const ownHand = kept('ownHand', ({ use }): OwnHandStore => {
  const meeting = use(meetingSession);
  const wish = createStore<{ readonly isUp: boolean } | undefined>(undefined);
  const shown = deriveStore({ meeting, wish }, ({ meeting, wish }) => {
    const known = readHand(meeting);
    return { ...known, isUp: wish?.isUp ?? known.isUp };
  });
  return {
    ...shown,
    async toggle() {
      const { participantId, isUp, asksToSpeak } = shown.getSnapshot();
      if (!participantId) return;
      const own = { isUp: !isUp };
      const forget = () => wish.getSnapshot() === own && wish.set(undefined);
      wish.set(own);
      const [up, down] = asksToSpeak ? (['request_stage', 'cancel_stage'] as const) : (['raise', 'lower'] as const);
      const answer = await meetingSignalService.applyHandAction(participantId, isUp ? down : up);
      if (!answer.ok) pushFailure(answer.error);
      const known = meeting.getSnapshot();
      if (!answer.ok || readHand(known).isUp === own.isUp) {
        forget();
        return;
      }
      // The news of it come a little later than the answer.
      const stop = meeting.subscribe(({ hands }) => {
        if (hands === known.hands) return;
        stop();
        forget();
      });
    },
  };
});

function readHand({ participants, hands, context }: MeetingSessionSnapshot): OwnHand {
  const own = participants.find(({ isLocal }) => isLocal);
  const hand = hands.find(({ participantId }) => participantId === own?.id);
  const asksToSpeak = own !== undefined && hasToAskToSpeak(own.role, context?.roomMode);
  const isUp = asksToSpeak ? hand?.stageRequestStatus === 'requested' : hand?.handRaised === true;
  return { participantId: own?.id, isUp, asksToSpeak };
}
