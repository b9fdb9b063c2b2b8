import type { Database } from '../backend/core/database.ts';
import { direct_conversations, direct_messages } from '../backend/modules/direct/conversations.ts';
import { openConversation } from '../backend/modules/direct/inbox.ts';
import { idOf } from '../backend/world/people.ts';
import { strangerAt } from '../backend/world/strangers.ts';
import { type Measure, median, repeat } from './measure.ts';
import { scrollToEnd } from './scrollToEnd.ts';
import { writeMessages } from './writeMessages.ts';

const conversationCount = 500;
const messageCount = 10_000;

export const measure: Measure = async ({ openPerson, floors, backend }) => {
  const [longest, other] = addConversations(backend.db);
  const person = await openPerson();
  const { page } = person;
  const chat = (name: string) => page.locator('.direct-conversation').filter({ hasText: name }).first();

  /** The first time in a page: nothing of the conversation is there yet but the code that shows it. */
  const openings = await repeat(8, async () => {
    await page.reload();
    await page.locator('[data-nav-key="dm"]').click();
    await chat(other).click();
    await page.getByRole('heading', { name: other }).waitFor();
    // What the window reads at its start is no part of this, and moves the rows.
    await page.waitForTimeout(500);
    return chat(longest).evaluate(openChat);
  });
  const { shown, confirmed, plain } = await page.evaluate(writeMessages, backend.address);
  const frames = await page.evaluate(scrollToEnd, '.direct-inbox .ui-scroll-view');
  await person.close();

  const { frame, roundTrip } = floors;
  const line = median(plain);
  return [
    { name: 'A chat of 10,000 messages opens', times: openings, floor: roundTrip + frame, target: 150 },
    { name: 'A private message is shown', times: shown, floor: line, target: 2 * frame },
    { name: 'It is confirmed', times: confirmed, floor: line + roundTrip, target: 2 * line + roundTrip },
    { name: '500 chats scroll, each picture', times: frames, floor: frame, target: 1.2 * frame },
  ];
};

/** Answers the names of the one with whom the person has written most, and of another. */
function addConversations(db: Database): [string, string] {
  const now = Date.now();
  for (let number = 0; number < conversationCount; number++) {
    const { id: author_id } = strangerAt(number);
    const conversation_id = openConversation(db, author_id, idOf('elif'));
    const count = number ? 1 : messageCount;
    let created_at = '';
    for (let index = 0; index < count; index++) {
      created_at = new Date(now - (number + count - index) * 60_000).toISOString();
      db(direct_messages).insert({ conversation_id, author_id, body: `What I meant to say: ${index}`, created_at });
    }
    db(direct_conversations).update({ id: conversation_id }, { updated_at: created_at });
  }
  return [strangerAt(0).name, strangerAt(1).name];
}

/** Runs in the page. */
async function openChat(row: HTMLElement | SVGElement) {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const before = document.querySelector('.direct-message-list');
  const started = performance.now();
  (row as HTMLElement).click();
  let list: Element | null;
  do {
    await nextFrame();
    list = document.querySelector('.direct-message-list');
  } while (list === before || !list?.querySelector('[data-message-id]'));
  // The frame that was prepared now is on screen when the next one begins.
  await nextFrame();
  return performance.now() - started;
}
