import { rpc } from '../../core/module.ts';
import { oneOf, text, uuid } from '../../core/schema.ts';
import { settleHand } from './hands.ts';
import { changeParticipant, requireBelow } from './inside.ts';
import { freeScreen } from './screens.ts';
import { applyRights } from './token.ts';

/** Moves somebody between the stage and the audience. Whoever speaks there already keeps their role. */
export const manage_meeting_stage_participant = rpc(
  { target_participant_id: uuid, stage_action: oneOf('promote', 'demote', 'remove'), change_reason: text },
  (ctx, { target_participant_id, stage_action }) => {
    const { db, me } = ctx;
    const { target } = requireBelow(db, target_participant_id, me);
    const isOnStage = stage_action === 'promote';
    const keepsRole = isOnStage && (target.meeting_role === 'cohost' || target.meeting_role === 'speaker');
    const role = keepsRole ? target.meeting_role : isOnStage ? 'speaker' : 'viewer';
    const person = changeParticipant(db, target, { meeting_role: role });
    if (!isOnStage) freeScreen(db, target.session_id, target.user_id);
    settleHand(db, person, me, isOnStage);
    applyRights(ctx, person);
    return { participantId: target.id, previousRole: target.meeting_role, role, action: stage_action };
  },
);
