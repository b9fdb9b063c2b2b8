/*
 * Fills the support wall of one project with eight short messages, then adds a ninth from a
 * stranger together with a spam report about it. All of them pass through one local helper that
 * turns an age in hours into a timestamp, so the wall looks recent whenever the world is built.
 */
import type { Services } from '../../core/module.ts';
import { project_support_note_reports, project_support_notes } from '../../modules/creator/supportNotes.ts';
import { idOf, type PersonName } from '../people.ts';
import { strangerAt } from '../strangers.ts';

const notes: readonly (readonly [who: PersonName, hoursAgo: number, body: string])[] = [
  ['jonas', 2, 'Been waiting for a game like this since school. Take your time and make it strange.'],
  ['sofia', 9, 'Die Musik im letzten Stream hat mich sofort gehabt.'],
  ['emre', 21, 'İlk gün oradayım. Işıkları sakın değiştirmeyin!'],
  ['noor', 30, 'For my little brother, who draws your fox on everything.'],
  ['hugo', 52, 'Allez, on y croit.'],
  ['anya', 75, 'Спасибо, что показываете и то, что не получилось.'],
  ['ines', 101, 'Que ganas de jugar con todos los del coro.'],
  ['oskar', 160, 'Happy to test on a very old laptop.'],
];

/** What people have written on the wall of the project that the service supports. */
export function addSupportNotes({ db }: Services): void {
  // Hands back the inserted row, because the report at the end needs the id of its note.
  const write = (user_id: string, hoursAgo: number, body: string) => {
    const created_at = new Date(Date.now() - hoursAgo * 3_600_000).toISOString();
    return db(project_support_notes).insert({
      project_id: 'zerrik',
      user_id,
      body,
      created_at,
      updated_at: created_at,
    });
  };
  // The list runs from newest to oldest. Reversed, the note of 160 hours ago goes in first and
  // that of 2 hours ago last.
  for (const [who, hoursAgo, body] of notes.toReversed()) write(idOf(who), hoursAgo, body);

  // One of them waits at the operators' desk.
  const { id: note_id } = write(
    strangerAt(3).id,
    41,
    'I have a key for the first version. Send me 20 and it is yours.',
  );
  db(project_support_note_reports).insert({ note_id, reporter_id: idOf('noor'), category: 'spam', description: null });
}
