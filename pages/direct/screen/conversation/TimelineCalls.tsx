import { Fragment } from 'react';
import { DmCallTimelineEvents } from '#voice/calls/DmCallTimelineEvents.tsx';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import { DayHeading } from './DayHeading.tsx';
import type { PlacedCall } from './placeCalls.ts';

interface TimelineCallsProps {
  calls: readonly PlacedCall[] | undefined;
  onRemove: ((call: DirectCallRecord) => void) | undefined;
}

/** Calls that are over, under the day on which they were. */
export const TimelineCalls = ({ calls = [], onRemove }: TimelineCallsProps) =>
  calls.map(({ call, startsDay }) => (
    <Fragment key={call.id}>
      {startsDay && <DayHeading time={call.startedAt} />}
      <DmCallTimelineEvents calls={[call]} onRemove={onRemove} />
    </Fragment>
  ));
