import type { LiveAdmission, LiveQueueEntry, LiveViewerAdmission } from '../liveAdmission.ts';
import { isWatchAdmissionErrorCode } from '../liveWatchModel.ts';
import type { Alarm } from './alarm.ts';

interface Needs {
  readonly id: string;
  readonly admission: Pick<LiveViewerAdmission, 'join' | 'read'>;
  readonly alarm: Alarm;
  readonly signal: AbortSignal;
  /** While the person is about to leave the line, nobody asks for their place. */
  untilDecided(): Promise<unknown>;
  onQueue(entry: LiveQueueEntry): void;
}

const pauseBetweenQuestions = 10_000;

type Place = Omit<Extract<LiveAdmission, { state: 'ADMITTED' }>, 'state'> | { readonly refusal: string };

const read = (answer: LiveAdmission): Place | LiveQueueEntry => {
  if (answer.state === 'ADMITTED') return answer;
  if (answer.state === 'QUEUED') return { ...answer.queue, hasMissedSeat: answer.reservedSeatState === 'FULL' };
  return { refusal: isWatchAdmissionErrorCode(answer.reason) ? answer.reason : 'LIVE_FORBIDDEN' };
};

/** Waits in line as long as it takes. Answers undefined to somebody who has gone before. */
export async function waitForPlace(needs: Needs): Promise<Place | undefined> {
  const { id, admission, alarm, signal } = needs;
  let answer = await admission.join(id);
  if (!answer.ok) return { refusal: answer.error.code };
  for (;;) {
    const place = answer.ok ? read(answer.data) : undefined;
    // Also when the person has gone meanwhile: whoever has a place has to give it back.
    if (place && !('position' in place)) return place;
    if (signal.aborted) return undefined;
    if (place) needs.onQueue(place);
    await alarm.wait(pauseBetweenQuestions);
    await needs.untilDecided();
    if (signal.aborted) return undefined;
    answer = await admission.read(id);
  }
}
