/*
 * Gives the newest posts of one channel their reactions and comments, then times how soon home
 * shows its cards after a reload and how evenly it scrolls. The data is written before the window
 * opens, so even the first load meets it. All posts are loaded before the scrolling starts. The
 * functions for the page are sent there as source text, so they can't use anything else from this
 * module.
 */
import type { Database } from '../backend/core/database.ts';
import { messages } from '../backend/modules/chat/messages.ts';
import { react } from '../backend/modules/chat/reactions.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { message_feed_comments } from '../backend/modules/feed/comments.ts';
import { publish } from '../backend/modules/feed/posts.ts';
import { strangerAt } from '../backend/world/strangers.ts';
import { type Measure, repeat } from './measure.ts';

const postCount = 160;

export const measure: Measure = async ({ openPerson, floors, backend }) => {
  backend.db.transaction(() => tellMuch(backend.db));
  const { page, close } = await openPerson();
  const firstCards = await repeat(8, async () => {
    await page.reload();
    return page.evaluate(waitForCards);
  });
  await page.getByRole('button', { name: 'Load more' }).waitFor();
  while (await page.getByRole('button', { name: 'Load more' }).isVisible()) {
    const count = await page.getByRole('radio', { name: /^Feed/ }).innerText();
    await page.getByRole('button', { name: 'Load more' }).click();
    // The label read before the click serves as a mark: once no radio bears it any more, the next
    // posts have been counted in and the loop may look for the button again.
    await page.getByRole('radio', { name: count }).waitFor({ state: 'detached' });
  }
  const frames = await page.evaluate(scrollUp);
  await close();
  const { frame } = floors;
  return [
    { name: 'Home shows its first posts', times: firstCards, floor: frame, target: 150 },
    { name: `${postCount} posts scroll, each picture`, times: frames, floor: frame, target: 1.2 * frame },
  ];
};

/** Posts with nine people each. */
function tellMuch(db: Database): void {
  const { id: channel_id } = db(channels).find({ name: 'town-square' })!;
  const newest = db(messages).page({ channel_id }, { orderBy: 'sequence', descending: true, limit: postCount });
  for (const [place, message] of newest.entries()) {
    publish(db, message);
    // Nine numbers per post without overlap: post 0 takes strangers 0 to 8, post 1 takes 9 to 17,
    // post 159 takes 1431 to 1439. The first five of them react, the other four comment.
    const personAt = (number: number) => strangerAt(place * 9 + number).id;
    for (const number of [0, 1, 2, 3, 4]) react(db, message, personAt(number), '👍');
    for (const number of [5, 6, 7, 8]) {
      const author_id = personAt(number);
      const comment = { message_id: message.id, author_id, body: 'So it is.', client_message_id: crypto.randomUUID() };
      db(message_feed_comments).insert(comment);
    }
  }
}

/* The following run in the page. */

/** How long after the last answer that they need the first posts are shown. */
async function waitForCards() {
  const nextFrame = () => new Promise<number>(requestAnimationFrame);
  while (!document.querySelector('.mention-feed-card')) await nextFrame();
  const shown = await nextFrame();
  const needed = /list_mention_feed|list_message_extras|messages\?select|channels\?select/;
  const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  const ends = answers.filter(({ name }) => needed.test(name)).map(({ responseEnd }) => responseEnd);
  // Answers that ended after the cards were shown can't have been needed for them. With answers at
  // 400, 520 and 700 ms and cards at 560, the result is 560 - 520 = 40.
  return shown - Math.max(...ends.filter(end => end < shown));
}

async function scrollUp() {
  const view = document.querySelector('.feed-home')!.closest('section')!;
  const frames: number[] = [];
  let last = await new Promise<number>(requestAnimationFrame);
  // Starts from wherever the loading left the view and moves 200 pixels per frame. A view already
  // at the top would yield no frames at all.
  while (view.scrollTop > 0) {
    view.scrollTop -= 200;
    const now = await new Promise<number>(requestAnimationFrame);
    frames.push(now - last);
    last = now;
  }
  return frames;
}
