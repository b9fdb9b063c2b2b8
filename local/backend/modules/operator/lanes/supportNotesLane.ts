import { fail } from '../../../core/schema.ts';
import { project_support_note_reports, project_support_notes } from '../../creator/supportNotes.ts';
import { nameOf } from '../../people/profiles.ts';
import type { ReviewLane } from '../reviewLanes.ts';

/** Notes to a supported project that people have reported and everybody still reads. */
export const supportNotesLane: ReviewLane = {
  permission: 'moderation.review',
  rows: db =>
    db(project_support_notes)
      .where(({ id, moderation_status }) => {
        return moderation_status === 'visible' && db(project_support_note_reports).has({ note_id: id });
      })
      .map(({ id, user_id, body: detail, updated_at: updatedAt }) => ({
        ...{ id, title: nameOf(db, user_id), detail, status: 'open', updatedAt },
      })),
  decide({ db, me }, id, decision) {
    if (db(project_support_notes).get(id)!.user_id === me) fail('OWN_DECISION');
    if (decision === 'hide') db(project_support_notes).update({ id }, { moderation_status: 'hidden' });
    else db(project_support_note_reports).delete({ note_id: id });
  },
};
