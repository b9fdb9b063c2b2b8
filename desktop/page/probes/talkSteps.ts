import type { SocialFixture } from '../../verification/probes/walkSteps.ts';
import { snapshot } from './snapshot.ts';
import { find, press, waitFor, write } from './usePage.ts';

const patience = 12_000;
const channelList = '.chat-main .message-list';
const isSame = (some: readonly unknown[], others: readonly unknown[]) =>
  some.length === others.length && some.every((each, index) => each === others[index]);

/** Whether the line above what is new stands where the fixture has stopped reading. */
function directBoundary(expected: readonly string[]) {
  const parts = [
    ...document.querySelectorAll<HTMLElement>(
      '.direct-message-list [data-direct-message-id], .direct-message-list [data-dm-unread-divider="true"]',
    ),
  ];
  const ids = parts.map(part => part.dataset.directMessageId);
  const history = isSame(
    ids.filter(id => id !== undefined),
    expected,
  );
  const dividerCount = ids.filter(id => id === undefined).length;
  const [first, second] = expected;
  const exactBoundary = history && dividerCount === 1 && isSame(ids.slice(0, 3), [first, undefined, second]);
  return { history, exactBoundary, dividerCount };
}

/** The same in a channel, where the line belongs to the first message that is new. */
function channelBoundary(expected: readonly string[]) {
  const rows = [...document.querySelectorAll<HTMLElement>(`${channelList} [data-message-id]`)];
  const dividers = [...document.querySelectorAll(`${channelList} .unread-divider`)];
  const history = isSame(
    rows.map(row => row.dataset.messageId),
    expected,
  );
  const [divider] = dividers;
  const exactBoundary =
    history &&
    dividers.length === 1 &&
    rows[1]?.firstElementChild === divider &&
    !divider?.matches('[data-message-id]');
  return { history, exactBoundary, dividerCount: dividers.length };
}

export async function openFirstConversation(fixture: SocialFixture | null) {
  if (fixture?.dmIds.length !== 3) return { clicked: false, fixtureMissing: true };
  const row = await waitFor(
    () =>
      [...document.querySelectorAll<HTMLElement>('.direct-conversation')].find(({ textContent }) =>
        textContent.includes(fixture.dmLast),
      ),
    patience,
  );
  if (!row) return { clicked: false, ...snapshot() };
  press(row instanceof HTMLButtonElement ? row : (row.querySelector('button') ?? row));
  await waitFor(() => directBoundary(fixture.dmIds).exactBoundary, patience);
  return { clicked: true, ...snapshot(), ...directBoundary(fixture.dmIds) };
}

const isCurrent = (element: Element | undefined) => element?.getAttribute('aria-current') === 'page';

export async function openFixtureCommunity(fixture: SocialFixture | null) {
  if (fixture?.channelIds.length !== 3) return { channelOpen: false, fixtureMissing: true };
  const { communityName, channelName, channelIds } = fixture;
  const community = await waitFor(() => findCommunity(communityName), patience);
  if (!community) return { channelOpen: false, ...snapshot() };
  if (!isCurrent(community)) press(community);
  const channel = () => findLabelled('.channel-type-text', channelName);
  const home = '.community-surface-actions .community-surface-button.primary';
  if (!(await waitFor(() => channel() ?? find(home), patience))) return { channelOpen: false, ...snapshot() };
  if (!channel()) press(home);
  if (!(await waitFor(channel, patience))) return { channelOpen: false, ...snapshot() };
  if (!isCurrent(channel())) press(channel());
  await waitFor(() => channelBoundary(channelIds).exactBoundary, patience);
  return { channelOpen: isCurrent(channel()), ...snapshot(), ...channelBoundary(channelIds) };
}

const findLabelled = (selector: string, label: string): Element | undefined =>
  [...document.querySelectorAll<HTMLElement>(selector)].find(({ ariaLabel, textContent }) =>
    (ariaLabel ?? textContent).includes(label),
  );

function findCommunity(name: string): HTMLElement | null | undefined {
  const title = CSS.escape(name);
  const card = [...document.querySelectorAll<HTMLElement>('.community-hub .community-surface-card')].find(
    each => each.querySelector('.community-surface-card-body strong')?.textContent === name,
  );
  return find(`.server-rail .server-button[title="${title}"]`) ?? find(`.sidebar-community[title="${title}"]`) ?? card;
}

/** Sees the peer's message come, and answers it. */
export async function exerciseCommunityChat(fixture: SocialFixture | null, peerMessage: string | null) {
  if (!fixture || !peerMessage) return { peerRendered: false, replyRendered: false };
  const rows = () => [...document.querySelectorAll<HTMLElement>(`${channelList} [data-message-id]`)];
  const peerRendered = Boolean(
    await waitFor(
      () =>
        rows().some(
          ({ dataset, textContent }) => dataset.messageId === peerMessage && textContent.includes(fixture.peerBody),
        ),
      patience,
    ),
  );
  const field = await waitFor(
    () => find<HTMLTextAreaElement>('.chat-main .composer-input-wrap textarea:not([disabled])'),
    6_000,
  );
  if (!field) return { peerRendered, replyRendered: false };
  field.focus();
  write(field, fixture.replyBody);
  const send = await waitFor(() => find('.chat-main .send-button:not([disabled])'), 4_000);
  if (!press(send)) return { peerRendered, replyRendered: false };
  // Until it is stored, a message has an id of its own.
  const reply = await waitFor(
    () =>
      rows().find(
        ({ dataset, textContent }) =>
          /^[\da-f-]{36}$/.test(dataset.messageId ?? '') && textContent.includes(fixture.replyBody),
      ),
    10_000,
  );
  return { peerRendered, replyRendered: Boolean(reply), replyId: reply?.dataset.messageId ?? null, ...snapshot() };
}
