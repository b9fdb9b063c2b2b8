import { fail } from '../../../core/schema.ts';
import { keepHiddenText } from '../../account/moderationDecisions.ts';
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
        id,
        title: nameOf(db, user_id),
        detail,
        status: 'open',
        updatedAt,
      })),
  decide({ db, me }, id, decision) {
    const { user_id, body } = db(project_support_notes).need(id);
    if (user_id === me) fail('OWN_DECISION');
    if (decision === 'hide') {
      db(project_support_notes).update({ id }, { moderation_status: 'hidden' });
      keepHiddenText(db, { user_id, text: body, place: 'Zerrik', resource_id: id, decided_by: me });
    }
    // Nobody has to look at it again, also if somebody else shows it.
    db(project_support_note_reports).delete({ note_id: id });
  },
};
