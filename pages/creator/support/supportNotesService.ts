/*
 * Reads and changes the notes of one project through remote procedures and turns the backend's
 * rows into the records that the wall shows. Requests go through `ask`, which pairs the call with
 * a failure to give and, where needed, a function that shapes the reply. The client is passed in,
 * so the same code can act for different people, as the tests do. A written note is tidied and
 * checked before a request is made.
 */
import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { followRows } from '#core/realtime/followRows.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { findNoteFault, tidyNote } from './noteRules.ts';

export interface SupportNote {
  readonly id: string;
  readonly body: string;
  readonly createdAt: string;
  /** Not every backend tells with a note more than the id of whom it is from. */
  readonly author: { readonly userId: string; readonly displayName: string; readonly username: string };
  /** Written by those whose project it is. */
  readonly isOfProject: boolean;
}

interface SupportNoteCursor {
  readonly createdAt: string;
  readonly id: string;
}

interface SupportNotePage {
  readonly notes: readonly SupportNote[];
  /**
   * Null on the last page.
   */
  readonly nextCursor: SupportNoteCursor | null;
}

export type SupportNoteOrder = 'newest' | 'oldest';

/**
 * A row as the backend sends it. The optional fields may be missing or null, and `toNote` settles
 * both.
 */
interface NoteRow {
  readonly id: string;
  readonly body: string;
  readonly created_at: string;
  readonly user_id: string;
  readonly author_display_name?: string | null;
  readonly author_username?: string | null;
  readonly is_project_owner?: boolean | null;
}

interface PageReply {
  readonly notes?: readonly NoteRow[];
  readonly has_more?: boolean;
  readonly next_cursor_created_at?: string | null;
  readonly next_cursor_id?: string | null;
}

const failures = {
  list: failure('SUPPORT_NOTES_FAILED', 'The support notes could not be read.'),
  write: failure('SUPPORT_NOTE_FAILED', 'The support note could not be changed.'),
};

/**
 * `author` collects the optional fields left after the others are taken out. A blank display name
 * falls back to the username, which is why `||` is used and not `??`: "  " with "ada" gives "ada".
 * With neither, both names are empty.
 */
const toNote = ({ id, body, created_at: createdAt, user_id: userId, ...author }: NoteRow): SupportNote => {
  const username = author.author_username?.trim() ?? '';
  const displayName = author.author_display_name?.trim() || username;
  const isOfProject = author.is_project_owner === true;
  return { id, body, createdAt, author: { userId, displayName, username }, isOfProject };
};

function toPage({
  notes,
  has_more,
  next_cursor_created_at: createdAt,
  next_cursor_id: id,
}: PageReply): SupportNotePage {
  // A cursor needs the backend's word that there is more and both of its parts. Otherwise it is
  // null, which ends the reading on.
  return { notes: notes?.map(toNote) ?? [], nextCursor: has_more && createdAt && id ? { createdAt, id } : null };
}

/** What people write to a project: one short note each, for everybody to read. */
export function createSupportNotesService({ getClient }: Pick<ServiceBackend, 'getClient'>, project = 'zerrik') {
  const target = { target_project_id: project };
  // The methods use what is in scope and not `this`, so one can be handed on by itself, as
  // `useSupportNotes` does with `getMyNote`.
  return {
    // Without a cursor both of its parts go out as null, which asks for the first page.
    listNotes: (
      sort_order: SupportNoteOrder,
      page_limit: number,
      cursor?: SupportNoteCursor,
    ): Promise<ServiceResult<SupportNotePage>> =>
      ask(
        getClient,
        client =>
          client.rpc('list_project_support_notes', {
            ...target,
            sort_order,
            page_limit,
            cursor_created_at: cursor?.createdAt ?? null,
            cursor_id: cursor?.id ?? null,
          }),
        failures.list,
        toPage,
      ),

    /** The words of the person's own note; nothing while they have none. */
    getMyNote: (): Promise<ServiceResult<{ readonly body?: string }>> =>
      ask(
        getClient,
        client => client.rpc('get_my_project_support_note', target),
        failures.list,
        (row: Partial<NoteRow> | null) => (row?.id && row.body ? { body: row.body } : {}),
      ),

    /** Takes the place of the person's last note. */
    async upsertNote(written: string): Promise<ServiceResult> {
      // Tidied first, so the limits apply to what is really sent: a note of blanks becomes empty
      // and gives NOTE_EMPTY, and doubled blanks don't use up characters.
      const raw_body = tidyNote(written);
      const fault = findNoteFault(raw_body);
      // Ends here without a request, with the fault as the code of the failure.
      if (fault) return failure(fault);
      return ask(
        getClient,
        client => client.rpc('upsert_project_support_note', { ...target, raw_body }),
        failures.write,
        firstRow,
      );
    },

    deleteNote: () => ask(getClient, client => client.rpc('delete_project_support_note', target), failures.write),

    // Needs only the note's id, not the project. The category is the same for all reports, and no
    // description is sent.
    reportNote: (target_note_id: string) =>
      ask(
        getClient,
        client =>
          client.rpc('report_project_support_note', {
            target_note_id,
            report_category: 'other',
            report_description: null,
          }),
        failures.write,
      ),

    subscribeToProject(onChange: () => void): () => void {
      const table = 'project_support_notes';
      // Follows only rows of this project. The callback is told nothing of the change, so the
      // caller has to read again. The returned function has to be called to stop following.
      return followRows(getClient(), { table, column: 'project_id', id: project, topic: table }, () => onChange());
    },
  };
}

export const supportNotesService = createSupportNotesService(serviceBackend);
