import { serverClock } from '#core/backend/serverClock.ts';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import type { LiveShareSession } from './liveShare.ts';

/** How long a stream has been going on. This computer's clock may be minutes off. */
export const LiveTime = ({ share }: { share: Pick<LiveShareSession, 'startedAt'> }) => (
  <RunningTime since={serverClock.toOwnTime(share.startedAt)} />
);
