import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { isMeetingRole, type MeetingRole } from '../model/roles.ts';
import { createMeetingSignalService } from '../signals/meetingSignalService.ts';

interface MeetingStageActionResult {
  readonly previousRole: MeetingRole;
  readonly role: MeetingRole;
}

const failed = failure('MEETING_STAGE_ACTION_FAILED', 'Corvela could not update this stage participant.');

function readStageAction(reply: unknown): MeetingStageActionResult | undefined {
  if (!isRecord(reply)) return undefined;
  const previousRole = reply.previousRole ?? reply.previous_role;
  const { role } = reply;
  return isMeetingRole(previousRole) && isMeetingRole(role) ? { previousRole, role } : undefined;
}

/** Moves people between those who speak and those who listen. Whoever listens asks for it. */
function createMeetingStageModerationService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const signals = createMeetingSignalService({ getClient });
  const act = (
    participantId: string,
    action: 'promote' | 'demote',
    reason: string,
  ): Promise<ServiceResult<MeetingStageActionResult>> =>
    ask(
      getClient,
      client =>
        client.rpc('manage_meeting_stage_participant', {
          target_participant_id: participantId,
          stage_action: action,
          change_reason: reason.trim() || `Stage ${action}`,
        }),
      failed,
      readStageAction,
    );
  return {
    requestToSpeak: (participantId: string) => signals.applyHandAction(participantId, 'request_stage'),
    cancelRequest: (participantId: string) => signals.applyHandAction(participantId, 'cancel_stage'),
    denyRequest: (participantId: string) => signals.applyHandAction(participantId, 'deny_stage'),
    approveRequest: (participantId: string) => act(participantId, 'promote', 'Approved stage request'),
    promoteParticipant: (participantId: string, reason = 'Promoted to stage') => act(participantId, 'promote', reason),
    demoteParticipant: (participantId: string, reason = 'Moved to audience') => act(participantId, 'demote', reason),
  };
}

export const meetingStageModerationService = createMeetingStageModerationService(serviceBackend);
