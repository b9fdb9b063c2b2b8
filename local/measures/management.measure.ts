/*
 * Writes ten thousand log entries for a large community, then times how fast its settings open and
 * how fast the log filters while somebody types. The entries are in place before the window opens.
 * The openings are timed first and each closes the dialog again, so the later click on the same
 * button finds it closed. Typing waits until the log reports that all entries are loaded.
 */
import { audit_log } from '../backend/modules/communities/auditLog.ts';
import { communities, community_members } from '../backend/modules/communities/communities.ts';
import type { Measure } from './measure.ts';
import { typeWords } from './typeWords.ts';

const entryCount = 10_000;

export const measure: Measure = async ({ openPerson, backend, floors: { frame } }) => {
  const { id: community_id } = backend.db(communities).find({ name: 'The whole town' })!;
  const people = backend.db(community_members).where({ community_id });
  for (let number = 0; number < entryCount; number++) {
    // Steps of 7 and 13 spread the entries over the members, and the remainder wraps around at the
    // end. With 5,000 members, entry 1000 has the actor at 2000 and the target at 3000.
    const actor_id = people[(number * 7) % people.length]!.user_id;
    const target_id = people[(number * 13) % people.length]!.user_id;
    // Each entry is a minute older than the one before, so the log reaches back almost seven days
    // and no two entries are meant to share a time.
    const created_at = new Date(Date.now() - number * 60_000).toISOString();
    const what = { action_type: 'moderation_action', target_type: 'member', target_id, reason: `Step ${number}` };
    backend.db(audit_log).insert({ community_id, actor_id, created_at, ...what });
  }
  const person = await openPerson();
  const { page } = person;
  await page.locator('[data-nav-key="communities"]').click();
  await page.getByRole('button', { name: 'Open The whole town' }).last().click();
  // The tenth member in the list shows that the community has been drawn, so the first opening
  // doesn't compete with that.
  await page.locator('.communities-members [data-arrow-stop]').nth(9).waitFor();
  const openings = await page.evaluate(openAgain);
  await page.getByRole('button', { name: 'Open community settings' }).click();
  await page.getByRole('button', { name: 'Activity log' }).click();
  await page.getByText(/Loaded: 10,?000/).waitFor();
  const keys = await page.evaluate(typeWords, {
    field: '.communities-audit input',
    words: ['ada', 'mira', 'weber', 'nobody'],
  });
  await person.close();
  return [
    { name: 'Management of 5,000 members opens', times: openings, floor: frame, target: 150 },
    { name: '10,000 log entries filter, each key', times: keys, floor: frame, target: 1.2 * frame },
  ];
};

/** Runs in the page. */
async function openAgain() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const times: number[] = [];
  // Twelve rounds give eleven times, as the first is dropped at the end.
  while (times.length < 12) {
    const started = performance.now();
    document.querySelector<HTMLElement>('[aria-label="Open community settings"]')!.click();
    do await nextFrame();
    while (!document.querySelector('[data-admin-section] .ui-stats'));
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
    document.querySelector<HTMLElement>('.ui-places-dialog .modal-close')!.click();
    // Waits until the old dialog is gone. Otherwise the next round would find its figures still
    // there and stop the clock too early.
    while (document.querySelector('[data-admin-section]')) await nextFrame();
  }
  // The first one loads the code.
  return times.slice(1);
}
