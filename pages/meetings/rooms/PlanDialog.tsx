import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { MeetingInvitePanel } from '../info/MeetingInvitePanel.tsx';
import type { MeetingRoom } from './meetingRoom.ts';

interface PlanDialogProps extends DialogProps {
  communityId: string;
  room: MeetingRoom;
  onPlanned(): void;
}

/** Plans a meeting and asks people to it, without going in. */
export function PlanDialog({ communityId, room, onPlanned, onClose }: PlanDialogProps) {
  const planned = room.scheduledFor === null ? undefined : new Date(room.scheduledFor);
  return (
    <Dialog open title={room.title} onClose={onClose}>
      <MeetingInvitePanel
        communityId={communityId}
        roomId={room.id}
        roomTitle={room.title}
        plannedFor={planned && planned.getTime() > Date.now() ? planned : undefined}
        beginsWithPlan
        onPlanned={onPlanned}
      />
    </Dialog>
  );
}
