/*
 * Checks the note rules, the service, the card and the wall, mostly against a local backend with a
 * small set of people. Some tests call the service through the clients of two people, others
 * render the wall as Ada and act through its buttons. Requests can be refused until `mend` is
 * called, which shows how the wall recovers from failures.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { project_support_notes } from '#local/backend/modules/creator/supportNotes.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { feature as pictures } from '#people/media/pictures.feature.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { findNoteFault } from './noteRules.ts';
import { SupportNotesWall } from './SupportNotesWall.tsx';
import { createSupportNotesService, supportNotesService } from './supportNotesService.ts';
import { SupportNoteCard } from './wall/SupportNoteCard.tsx';

/**
 * Ada is signed in, so `supportNotesService` writes as her. Notes from somebody else need a
 * service over that person's client.
 */
const world = openSmallWorld({ signedIn: 'ada', each: true });

// Several cases sit just beyond a limit: 21 single letters with blanks are 41 characters but one
// word too many, and 161 letters are one word but one character too long. "3 < 4" isn't markup,
// since a blank follows the sign, and "oyun.Devam" has neither a slash nor a listed ending.
test.each([
  ['Take your time. Make it strange.', undefined],
  ['I ♥ foxes, 3 < 4', undefined],
  ['Harika oyun.Devam edin', undefined],
  ['Node.js fans love it', undefined],
  ['', 'NOTE_EMPTY'],
  ['a '.repeat(21).trim(), 'NOTE_WORD_LIMIT'],
  ['a'.repeat(161), 'NOTE_TOO_LONG'],
  ['<b>Hello</b>', 'NOTE_HTML_DENIED'],
  ['Look at https://corvela.test', 'NOTE_LINKS_DENIED'],
  ['Look at corvela.test/fox', 'NOTE_LINKS_DENIED'],
  ['Look at corvela.com.', 'NOTE_LINKS_DENIED'],
])('of the note "%s" the wall says %s', (note, fault) => {
  expect(findNoteFault(note)).toBe(fault);
});

test('everybody has one note, and nobody changes that of somebody else', async () => {
  // Both services work on the same tables and differ only in who is asking.
  const [ada, ben] = [world.ada, world.ben].map(client => createSupportNotesService({ getClient: () => client }));
  await ada!.upsertNote('Hello fox');
  await ben!.upsertNote('Hello moon');
  // Replaces Ada's first note and is tidied to "Hello again". It still comes first among the
  // oldest below, so a changed note keeps its place ahead of Ben's.
  await ada!.upsertNote('  Hello   again ');
  const wall = await ben!.listNotes('oldest', 1);
  expect(wall).toMatchObject({ data: { notes: [{ body: 'Hello again', author: { displayName: 'Ada' } }] } });
  // Without a cursor the next call would read the first page again and find Ada's note, so the
  // expectation below also proves that there was one.
  const cursor = wall.ok && wall.data.nextCursor ? wall.data.nextCursor : undefined;
  expect(await ben!.listNotes('oldest', 1, cursor)).toMatchObject({
    data: { notes: [{ body: 'Hello moon' }], nextCursor: null },
  });
  await ben!.deleteNote();
  // Looks into the table itself: Ben's note is gone, and of Ada's two writes a single row remains.
  expect(world.db(project_support_notes).where({})).toMatchObject([{ user_id: smallPeople.ada.id }]);
});

test('a note that came without its author’s name is named after their profile', async () => {
  // Empty names are what the service gives when a row has none, so "Ben" can only come from the
  // profile with this id.
  const author = { userId: smallPeople.ben.id, displayName: '', username: '' };
  const note = { id: '1', body: 'Hello', createdAt: new Date().toISOString(), author, isOfProject: false };
  const nothing = () => {};
  const actions = { onEdit: nothing, onDelete: nothing, onReport: nothing };
  renderInShell(<SupportNoteCard note={note} isOwn={false} {...actions} />, [pictures], smallPeople.ada.id);
  await screen.findByText('Ben');
});

test('whoever’s note couldn’t be read at first doesn’t write a second over it', async () => {
  await supportNotesService.upsertNote('Hello fox');
  // Refuses the request that the wall makes for the own note when it appears.
  const mend = world.trouble.refuse('rpc/get_my_project_support_note', 500);
  const { shell } = renderInShell(<SupportNotesWall />, [], smallPeople.ada.id);
  const write = await screen.findByRole('button', { name: 'Leave a note' });
  // Mended before the click, so that the request made by `write` succeeds where the first one
  // failed.
  mend();
  fireEvent.click(write);
  // The editor has to open with the old words; an undefined `body` would mean a new note.
  await waitFor(() => expect(shell.dialogs.getSnapshot()[0]?.props).toMatchObject({ body: 'Hello fox' }));
});

test('whoever has left a note finds it on the wall, and is offered to change it', async () => {
  await supportNotesService.upsertNote('Hello fox');
  renderInShell(<SupportNotesWall />, [], smallPeople.ada.id);
  await screen.findByText('Hello fox');
  await screen.findByRole('button', { name: 'Edit your note' });
});

test('a report is counted once the backend has it, without saying of what', async () => {
  const counted = vi.spyOn(analyticsService, 'trackEvent');
  await createSupportNotesService({ getClient: () => world.ben }).upsertNote('Hello moon');
  // The first report fails, and a failed one must not be counted.
  const mend = world.trouble.refuse('rpc/report_project_support_note', 500);
  renderInShell(<SupportNotesWall />, [], smallPeople.ada.id);
  const report = async () => {
    fireEvent.click(await screen.findByRole('button', { name: 'More actions' }));
    fireEvent.click(await screen.findByRole('menuitem', { name: 'Report' }));
  };
  await report();
  // Waits for the refused request to arrive. If the backend were mended earlier, the first report
  // could succeed and be counted too.
  await expect.poll(() => world.countRequests('report_project_support_note')).toBe(1);
  mend();
  await report();
  // Compares whole calls: one event, with its name as the only argument and no id of a note.
  await waitFor(() => expect(counted.mock.calls).toEqual([['zerrik_support_note_report']]));
});

test('whoever turns the wall around while it reads on finds only what belongs there', async () => {
  const author = { userId: 'ben', displayName: 'Ben', username: 'ben' };
  // The cursor's id is the body, so the two orders have different cursors, which is what `readOn`
  // compares.
  const page = (body: string) => {
    const note = { id: body, body, createdAt: '2026-01-01T12:00:00Z', author, isOfProject: false };
    return { ok: true as const, data: { notes: [note], nextCursor: { createdAt: '', id: body } } };
  };
  // Kept open by hand, so that the order can change while the next page is still on its way.
  const more = Promise.withResolvers<ReturnType<typeof page>>();
  const list = vi.spyOn(supportNotesService, 'listNotes');
  list.mockImplementation(async (order, _, cursor) => (cursor ? more.promise : page(`The ${order}`)));
  renderInShell(<SupportNotesWall />, [], smallPeople.ada.id);
  await screen.findByText('The newest');
  fireEvent.click(screen.getByRole('button', { name: 'Load more' }));
  fireEvent.click(screen.getByRole('radio', { name: 'Oldest' }));
  await screen.findByText('The oldest');
  // The late page belongs to the cursor of "The newest", while the wall now ends at that of "The
  // oldest", so its note must not appear.
  await act(async () => more.resolve(page('A later one')));
  expect(screen.queryByText('A later one')).toBeNull();
  // The service is shared by the whole module, so its real method has to be put back.
  list.mockRestore();
});
