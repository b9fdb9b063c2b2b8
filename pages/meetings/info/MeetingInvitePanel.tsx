import { useState } from 'react';
import { MeetingInviteLinks } from './parts/MeetingInviteLinks.tsx';
import { SchedulePanel } from './parts/SchedulePanel.tsx';
import './MeetingInvitePanel.css';

interface InviteAndPlanProps {
  communityId: string;
  roomId: string;
  roomTitle: string;
  /** Guests come to the meeting that goes on, and to no later one. */
  sessionId?: string | undefined;
  /** When people meet there next. */
  plannedFor?: Date | undefined;
  /** Nobody plans anew what may be planned already. */
  isPlanUnknown?: boolean | undefined;
  plannedUntil?: Date | undefined;
  /** Of the event for which they meet then. */
  eventId?: string | undefined;
  /** For whoever isn't inside yet. */
  beginsWithPlan?: boolean | undefined;
  onPlanned?: (() => void) | undefined;
}

/** Links that let people into a room, and when they meet there. */
export function MeetingInvitePanel({
  plannedFor,
  isPlanUnknown,
  plannedUntil,
  eventId,
  beginsWithPlan,
  onPlanned,
  ...room
}: InviteAndPlanProps) {
  // Inside, people are asked to the meeting that goes on.
  const [meetsAt, setMeetsAt] = useState(room.sessionId ? undefined : plannedFor);
  function notePlan(starts: Date) {
    setMeetsAt(starts);
    onPlanned?.();
  }
  const invite = <MeetingInviteLinks {...room} meetsAt={meetsAt} />;
  const plan = !isPlanUnknown && (
    <SchedulePanel
      roomId={room.roomId}
      plannedFor={plannedFor}
      plannedUntil={plannedUntil}
      eventId={eventId}
      onPlanned={notePlan}
    />
  );
  return (
    <div className="meetings-invite-and-plan">
      {beginsWithPlan && plan}
      {invite}
      {!beginsWithPlan && plan}
    </div>
  );
}
