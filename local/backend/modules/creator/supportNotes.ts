import { findNoteFault, tidyNote } from '#creator/support/noteRules.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, int, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';

const project = oneOf('zerrik');

/** What people write to the projects that they support: one note each. */
export const project_support_notes = table(
  {
    id,
    project_id: project.index,
    user_id: uuid.refs('profiles', 'cascade'),
    body: text,
    moderation_status: oneOf('visible', 'hidden').default('visible'),
    created_at: now,
    updated_at: now,
  },
  {
    unique: [['project_id', 'user_id']],
    read: (note, who, db): boolean => who.uid !== null && isShown(db, note, who.uid),
  },
);
type Note = Row<typeof project_support_notes>;

/** For those who look after the service. */
export const project_support_note_reports = table({
  note_id: uuid.pk.refs('project_support_notes', 'cascade'),
  reporter_id: uuid.pk.refs('profiles', 'cascade'),
  category: text,
  description: text.null,
  created_at: now,
});

const isShown = (db: Database, { user_id, moderation_status }: Note, reader: string): boolean =>
  user_id === reader || (moderation_status === 'visible' && !areApart(db, user_id, reader));

const mostAtOnce = 240;

export const list_project_support_notes = rpc(
  {
    target_project_id: project,
    sort_order: oneOf('newest', 'oldest').default('newest'),
    page_limit: int.default(24),
    cursor_created_at: time.null,
    cursor_id: uuid.null,
  },
  ({ db, me }, { target_project_id: project_id, sort_order, page_limit, cursor_created_at }) => {
    const limit = Math.min(page_limit, mostAtOnce);
    const found = db(project_support_notes).page(
      { project_id },
      {
        orderBy: 'created_at',
        descending: sort_order === 'newest',
        limit: limit + 1,
        after: cursor_created_at ?? undefined,
        filter: note => isShown(db, note, me),
      },
    );
    const notes = found.slice(0, limit);
    const has_more = found.length > limit;
    const last = has_more ? notes.at(-1) : undefined;
    return {
      notes: notes.map(({ moderation_status: _, ...note }) => {
        const { display_name, username, avatar_url } = db(profiles).need(note.user_id);
        const author = { author_display_name: display_name, author_username: username, author_avatar_url: avatar_url };
        return { ...note, ...author, is_project_owner: false };
      }),
      has_more,
      next_cursor_created_at: last?.created_at ?? null,
      next_cursor_id: last?.id ?? null,
    };
  },
);

export const get_my_project_support_note = rpc(
  { target_project_id: project },
  ({ db, me: user_id }, { target_project_id: project_id }) =>
    db(project_support_notes).find({ project_id, user_id }) ?? {},
);

export const upsert_project_support_note = rpc(
  { target_project_id: project, raw_body: text },
  ({ db, me: user_id }, { target_project_id: project_id, raw_body }) => {
    const body = tidyNote(raw_body);
    const fault = findNoteFault(body);
    if (fault) fail(fault);
    const own = db(project_support_notes).find({ project_id, user_id });
    if (!own) return db(project_support_notes).insert({ project_id, user_id, body });
    return db(project_support_notes).update({ id: own.id }, { body, updated_at: currentTime() })[0];
  },
);

export const delete_project_support_note = rpc(
  { target_project_id: project },
  ({ db, me: user_id }, { target_project_id: project_id }) =>
    db(project_support_notes).delete({ project_id, user_id }).length > 0,
);

const longestCategory = 40;
const longestDescription = 500;

export const report_project_support_note = rpc(
  { target_note_id: uuid, report_category: text, report_description: text.null },
  (
    { db, me: reporter_id },
    { target_note_id: note_id, report_category: category, report_description: description },
  ) => {
    const note = db(project_support_notes).get(note_id);
    if (!note || !isShown(db, note, reporter_id)) return fail('NOTE_NOT_FOUND');
    if (note.user_id === reporter_id) fail('CANNOT_REPORT_OWN');
    if (category.length > longestCategory || (description?.length ?? 0) > longestDescription) fail('VALIDATION_ERROR');
    db(project_support_note_reports).upsert({ note_id, reporter_id, category, description });
    return true;
  },
);
