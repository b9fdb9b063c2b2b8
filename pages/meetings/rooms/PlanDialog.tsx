import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { MeetingInvitePanel } from '../info/MeetingInvitePanel.tsx';
import type { CommunityMeetingRoom } from './meetingRoom.ts';
import type { NextMeeting } from './nextMeeting.ts';

interface PlanDialogProps extends DialogProps {
  communityId: string;
  room: CommunityMeetingRoom;
  next?: NextMeeting | undefined;
  onPlanned(): void;
}

/** Plans a meeting and asks people to it, without going in. */
export function PlanDialog({ communityId, room, next, onPlanned, onClose }: PlanDialogProps) {
  return (
    <Dialog open title={room.title} onClose={onClose}>
      <MeetingInvitePanel
        communityId={communityId}
        roomId={room.id}
        roomTitle={room.title}
        plannedFor={next && new Date(next.startsAt)}
        plannedUntil={next?.endsAt ? new Date(next.endsAt) : undefined}
        eventId={next?.eventId}
        beginsWithPlan
        onPlanned={onPlanned}
      />
    </Dialog>
  );
}
