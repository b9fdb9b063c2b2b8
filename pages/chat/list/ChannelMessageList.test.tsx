/*
 * Tests the message list as a plain member sees it: what it shows for each state of a message,
 * what it offers to do and what it reports back. Most tests render once through show and look at
 * the rows it returns. Those about changes over time render a small component tied to a store and
 * update that store, so the same mounted list has to react. The action mocks and the stores are
 * shared by the file, so a test that depends on them being fresh sets or clears them first.
 */
import { act, fireEvent, screen, within } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { toMessageTombstone } from '../history/messageRules.ts';
import { sampleMessage } from '../history/sampleMessage.ts';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import { ChannelMessageList } from './ChannelMessageList.tsx';

type Props = ComponentProps<typeof ChannelMessageList>;

/**
 * One set of mocks for the whole file. Calls from one test can still be there in another, which
 * matters wherever a test compares the full list of calls.
 */
const actions = {
  onContextMenu: vi.fn(),
  onOpenProfile: vi.fn(),
  onOpenImage: vi.fn(),
  onOpenEvent: vi.fn(),
  onJump: vi.fn(),
  onOpenThread: vi.fn(),
  onReply: vi.fn(),
  onStartEdit: vi.fn(),
  onCancelEdit: vi.fn(),
  onSaveEdit: vi.fn(),
  onDelete: vi.fn(),
  onToggleReaction: vi.fn(),
  onRetrySend: vi.fn(),
  onRemoveFailed: vi.fn(),
} satisfies Props['actions'];

/** As linus, a plain member, sees it. */
const listOf = (messages: readonly WorkspaceMessage[], props: Partial<Props> = {}) => (
  <ChannelMessageList
    community={sampleCommunity()}
    messages={messages}
    currentUserId="linus"
    canModerate={false}
    canReply
    canReact
    readReceiptsEnabled={false}
    typingNames={[]}
    blockedUserIds={[]}
    onNearBottomChange={vi.fn()}
    onLeaveHighlight={vi.fn()}
    onReturnToNewest={vi.fn()}
    actions={actions}
    {...props}
  />
);

/**
 * Takes the same arguments as listOf and gives the rows in the order they stand in the document,
 * so that tests can pick a message by its position.
 */
function show(...list: Parameters<typeof listOf>) {
  renderInShell(listOf(...list));
  return Array.from(document.querySelectorAll<HTMLElement>('[data-message-id]'));
}

test('an empty channel asks for its first message only whoever may write it', () => {
  const { unmount } = renderInShell(listOf([]));
  screen.getByText('Send the first message in this channel.');
  // Without this the first list would stay in the document, and its invitation to write would be
  // found by the last check below.
  unmount();
  show([], { canReply: false });
  screen.getByText('No messages yet');
  expect(screen.queryByText('Send the first message in this channel.')).toBeNull();
});

test.each([
  ['is empty', []],
  ['holds only what somebody has just written', [sampleMessage(1)]],
])('in safe mode a channel that %s says that its messages rest', (_, messages) => {
  safeModeService.enableSafeMode();
  // Safe mode belongs to a service that outlives the test. Registered here, the way out is also
  // taken when a check fails.
  onTestFinished(() => void safeModeService.exitSafeMode());
  show(messages);
  screen.getByText('Messages rest in safe mode');
  expect(screen.queryByText('No messages yet')).toBeNull();
});

test('each message names its author, also one who is gone, not loaded yet or blocked', () => {
  const { members } = sampleCommunity();
  // A real member whose name differs from the label for missing people by one capital letter. The
  // two have to stay distinguishable, because one can be opened and the other can't.
  const impostor = { ...sampleMember('mallory'), displayName: 'Deleted User' };
  // In this order: a known member, somebody who isn't in the community, a blocked member, the one
  // with the borrowed name, and somebody both blocked and missing. The names taken from show below
  // follow it.
  const messages = ['ada', 'nobody', 'grace', 'mallory', 'eve'].map((authorId, at) => sampleMessage(at, { authorId }));
  const community = sampleCommunity({ members: [...members, impostor] });
  const blockedUserIds = ['grace', 'linus', 'eve'];
  const [known, gone, hidden, named, hiddenAndGone] = show(messages, { community, blockedUserIds });
  fireEvent.click(within(known!).getByRole('button', { name: 'ada' }));
  expect(actions.onOpenProfile).toHaveBeenCalledWith(expect.anything(), members[0]);
  // There is no profile to open for somebody who is missing, so the button is there but disabled.
  expect(within(gone!).getByRole('button', { name: 'Deleted user' })).toHaveProperty('disabled', true);
  fireEvent.click(within(hidden!).getByRole('button', { name: /^Message hidden from grace\. Open their profile/ }));
  expect(actions.onOpenProfile).toHaveBeenLastCalledWith(expect.anything(), members[1]);
  // Whoever takes that name can still be opened, to report or block them.
  expect(within(named!).getByRole('button', { name: 'Deleted User' })).toHaveProperty('disabled', false);
  within(hiddenAndGone!).getByRole('button', { name: /^Message hidden from Deleted user\./ });
});

test('the first unread message stands below the line, unless it is hidden', () => {
  // The cursor rests on message 1. Message 2 is by linus, the reader, and doesn't count as unread,
  // so the line is expected at message 3, which is row 2 counted from zero.
  const messages = [1, 2, 3, 4].map(number => sampleMessage(number, { authorId: number === 2 ? 'linus' : 'grace' }));
  const rows = show(messages, { unreadCursor: 'm1' });
  const line = screen.getByText('Unread messages');
  expect(line.className).toContain('unread-divider');
  expect(rows[2]!.firstElementChild).toBe(line);
});

test('an answer shows what it answers, but no words of somebody blocked', () => {
  // Each answer differs from the others just in what it points to: a readable message, a blocked
  // author's, one with attachments, one that isn't loaded, and one handed over separately.
  const answer = (number: number, replyToMessageId: string) => sampleMessage(number, { replyToMessageId });
  const messages = [
    sampleMessage(1, { authorId: 'linus', body: 'Is it open?' }),
    sampleMessage(2, { authorId: 'grace', body: 'Secret' }),
    sampleMessage(3, { authorId: 'linus', body: 'Shared 2 media attachments.' }),
    answer(4, 'm1'),
    answer(5, 'm2'),
    answer(6, 'm3'),
    answer(7, 'older'),
    answer(8, 'm0'),
  ];
  // Message 0 isn't in the list itself. It comes through this property, and the answer to it can
  // show its words, unlike the one to "older", which is in neither place.
  const answered = [sampleMessage(0, { authorId: 'linus', body: 'Good morning' })];
  const rows = show(messages, { answered, blockedUserIds: ['grace'] });
  // The first three rows are the messages being answered, so they are skipped. Name and words
  // follow each other without a blank because textContent joins the elements as they are.
  expect(rows.slice(3).map(row => row.querySelector('.chat-original')?.textContent)).toEqual([
    'linusIs it open?',
    'graceBlocked user message',
    'linusPhoto or video',
    'Earlier message',
    'linusGood morning',
  ]);
  // Row 6 is message 7, the answer to "older". Its original isn't at hand, yet the jump still gets
  // the id to look for.
  fireEvent.click(rows[6]!.querySelector('.chat-original')!);
  expect(actions.onJump).toHaveBeenCalledWith({ messageId: 'older' });
});

test('a message says what is new in its thread and leads there, also when its own words are gone', () => {
  // Of these three authors grace is blocked and nobody isn't a member, which leaves one picture
  // for each thread line.
  const thread = { replyCount: 6, unreadCount: 2, authorIds: ['grace', 'nobody', 'ada'] };
  const messages = [sampleMessage(1, { thread }), sampleMessage(2, { thread: { ...thread, replyCount: 0 } })];
  const gone = toMessageTombstone(sampleMessage(3, { thread, deletedAt: '2026-01-01' }));
  show([...messages, gone], { blockedUserIds: ['grace'] });
  // Two lines are expected from three messages: the first and the deleted one. The second has no
  // replies and so no line, though its thread still has unread and author fields.
  const lines = screen.getAllByRole('button', { name: /6 replies.*2 new/ });
  expect(lines.map(line => line.querySelectorAll('[role="img"], img').length)).toEqual([1, 1]);
  fireEvent.click(lines[1]!);
  expect(actions.onOpenThread).toHaveBeenCalledWith(gone);
});

/**
 * Kept in a store so that the deletion reaches a list that is already on screen, rather than a
 * newly rendered one.
 */
const called = createStore([sampleMessage(1, { body: '@everyone, the doors are open' })]);
const CalledChannel = () => listOf(useStoreValue(called));

test('a message that calls everybody stands out until it is deleted', () => {
  renderInShell(<CalledChannel />);
  const callsYou = () => screen.getByRole('article').dataset.callsYou;
  expect(callsYou()).toBe('true');
  act(() => called.update(all => all.map(message => toMessageTombstone({ ...message, deletedAt: '2026-01-01' }))));
  expect(callsYou()).toBe('false');
});

test('what nobody has got yet can be sent again, copied or removed', () => {
  const own = sampleMessage(1, { authorId: 'linus', localStatus: 'retryable_failed' });
  // The second message was sent without trouble. Because getByRole fails on two matches, the
  // clicks below also prove that it has no such buttons.
  show([own, sampleMessage(2, { authorId: 'linus' })]);
  expect(screen.getByText('Failed · retry')).toBeTruthy();
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  fireEvent.click(screen.getByRole('button', { name: 'Remove' }));
  // Each mock must have been called exactly once, with the message itself as its single argument.
  expect([actions.onRetrySend, actions.onRemoveFailed].map(action => action.mock.calls)).toEqual([[[own]], [[own]]]);
});

// Each row gives the typed text, the key, the expected saves and the number of cancels. Blanks at
// the ends don't count: " New " is saved as "New", while "Message 1 " equals the old text and so
// cancels. The last text has 120 characters, and there a single Escape is expected to cancel
// nothing.
test.each([
  ['a new text is saved', ' New ', 'Enter', [[expect.anything(), 'New']], 0],
  ['the same text is not', 'Message 1 ', 'Enter', [], 1],
  ['nor is an empty one', ' ', 'Enter', [], 1],
  ['Escape keeps what was there', 'New', 'Escape', [], 1],
  ['a single one takes no long text', 'New '.repeat(30), 'Escape', [], 0],
])('editing: %s', (_, text, key, saved, cancelled) => {
  // The rows share the mocks and compare whole lists of calls, so what an earlier row saved or
  // cancelled has to go first.
  vi.clearAllMocks();
  show([sampleMessage(1, { authorId: 'linus' })], { edit: { messageId: 'm1', text: 'Message 1' } });
  const field = screen.getByRole('textbox');
  fireEvent.change(field, { target: { value: text } });
  fireEvent.keyDown(field, { key });
  expect(actions.onSaveEdit.mock.calls).toEqual(saved);
  expect(actions.onCancelEdit).toHaveBeenCalledTimes(cancelled);
});

/**
 * Undefined means that nothing is being edited. The same mounted list opens and closes its field
 * as this changes.
 */
const editing = createStore<Props['edit']>(undefined);
const EditedChannel = () =>
  listOf([sampleMessage(1, { authorId: 'linus' })], { edit: useStoreValue(editing, edit => edit) });

test('a change that was begun goes on where it was left, unless it was given up', () => {
  const field = () => screen.getByRole<HTMLTextAreaElement>('textbox');
  // Takes the field away without Escape, as when the reader goes elsewhere. What was typed must
  // outlive this, whereas Escape gives it up.
  const leave = () => act(() => editing.set(undefined));
  const begin = () => act(() => editing.set({ messageId: 'm1', text: 'Message 1' }));
  renderInShell(<EditedChannel />);
  begin();
  fireEvent.change(field(), { target: { value: 'Far better' } });
  leave();
  // Hands over the original text again, yet the field is expected to show what was typed before it
  // closed.
  begin();
  expect(field().value).toBe('Far better');
  fireEvent.keyDown(field(), { key: 'Escape' });
  leave();
  begin();
  expect(field().value).toBe('Message 1');
});

test('whoever is at the end reads what arrives there, unless they search', () => {
  // Gives all elements the same box of 300 by 500, so the end of the list lies within view without
  // a real layout.
  const everywhere = vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 300, 500));
  const isRead = (searchQuery: string) => {
    const onNearBottomChange = vi.fn();
    renderInShell(listOf([sampleMessage(1)], { onNearBottomChange, searchQuery })).unmount();
    // The last report counts, since the list may correct itself while it settles. It is a list of
    // arguments, hence [true] and not true.
    return onNearBottomChange.mock.lastCall;
  };
  expect([isRead(''), isRead('Message')]).toEqual([[true], [false]]);
  // The replacement sits on the prototype that all elements share, so later tests would measure
  // with it too.
  everywhere.mockRestore();
});

test('a message under the pointer offers what may be done with it', () => {
  const [own, other, gone, unsent] = show([
    sampleMessage(1, { authorId: 'linus' }),
    sampleMessage(2),
    sampleMessage(3, { deletedAt: '2026-01-01' }),
    sampleMessage(4, { authorId: 'linus', localStatus: 'failed' }),
  ]);
  const offers = (row: HTMLElement | undefined) => {
    // The tools are looked for after the pointer has come over the row. The query that follows
    // gives an empty list where there is no toolbar, so the same helper serves the deleted and the
    // unsent message.
    fireEvent.pointerOver(row!);
    return within(row!)
      .queryAllByRole('toolbar')
      .flatMap(bar =>
        within(bar)
          .getAllByRole('button')
          .map(button => button.ariaLabel),
      );
  };
  expect(offers(own)).toEqual(['Reply', 'React', 'Edit', 'Delete', 'More']);
  expect(offers(other)).toEqual(['Reply', 'React', 'More']);
  expect([...offers(gone), ...offers(unsent)]).toEqual([]);
});

test('whoever reacts to a message while they write goes on writing, and can still mark what was said', () => {
  const reactions = [{ emoji: '👍', count: 1, reactedByCurrentUser: false }];
  const [message] = show([sampleMessage(1, { reactions })]);
  const field = document.body.appendChild(document.createElement('textarea'));
  onTestFinished(() => field.remove());
  // Firing an event gives false when a handler has prevented its default, which for a pressed
  // mouse button includes moving the focus.
  const takesFocus = (pressed: Element) => fireEvent.mouseDown(pressed);
  const reaction = within(message!).getByRole('button', { name: /reaction/ });
  expect(takesFocus(reaction)).toBe(true);
  field.focus();
  // With a text field in focus the press on a reaction must be held back, or the writer would lose
  // their place. Without one, as checked above, it goes through.
  expect(takesFocus(reaction)).toBe(false);
  // A press on the message itself keeps its default even then, because marking text begins with
  // it.
  expect(takesFocus(message!)).toBe(true);
});

test('whoever may not write there any more is not offered to change what they wrote', () => {
  // The message is the reader's own, so it is the missing right to reply that takes "Edit" away.
  // "Delete" doesn't depend on that right and has to stay.
  const [own] = show([sampleMessage(1, { authorId: 'linus' })], { canReply: false });
  fireEvent.pointerOver(own!);
  expect(within(own!).queryByRole('button', { name: 'Edit' })).toBeNull();
  within(own!).getByRole('button', { name: 'Delete' });
});

// Up to two names are written out. With four, the first two are named and the other 4 - 2 = 2 are
// counted.
test.each([
  [['Ada'], 'Ada is typing…'],
  [['Ada', 'Ben'], 'Ada and Ben are typing…'],
  [['Ada', 'Ben', 'Cem', 'Dora'], 'Ada, Ben, and 2 more are typing…'],
])('%o are typing', (typingNames, text) => {
  show([sampleMessage(1)], { typingNames });
  expect(screen.getByText(text)).toBeTruthy();
});

/**
 * Messages and search text change together in one step, so the list doesn't see a new search with
 * old messages in between.
 */
const channel = createStore({ messages: [] as readonly WorkspaceMessage[], searchQuery: '' });
function LiveChannel() {
  const { messages, searchQuery } = useStoreValue(channel);
  return listOf(messages, { searchQuery, blockedUserIds: ['ada'] });
}

test('what others write is read aloud as it arrives, but neither older messages nor one’s own', () => {
  const ariaNotify = vi.fn();
  // Puts a mock on the document itself, so it can be checked whichever way the environment treats
  // ariaNotify. It stays there after this test.
  Object.assign(document, { ariaNotify });
  const say = (number: number, authorId = 'grace') => sampleMessage(number, { authorId, body: `Word ${number}` });
  const change = (searchQuery: string, ...messages: readonly WorkspaceMessage[]) =>
    act(() => channel.set({ messages, searchQuery }));
  const all = [say(1), say(2), say(3)] as const;
  // Starts with messages 2 and 3. Message 1 then appears above them as older history does, and a
  // search begins and ends, which makes no message a new one.
  channel.set({ messages: all.slice(1), searchQuery: '' });
  renderInShell(<LiveChannel />);
  change('', ...all);
  change('Word 1', ...all);
  change('', ...all);
  expect(ariaNotify).not.toHaveBeenCalled();
  // Three messages arrive at the end at once: 4 is the reader's own, 6 comes from ada, who is
  // blocked in this list, and so 5 alone is read aloud.
  change('', ...all, say(4, 'linus'), say(5), say(6, 'ada'));
  expect(ariaNotify.mock.calls).toEqual([['grace: Word 5']]);
});

test('a message that is deleted while somebody chooses a reaction to it leaves the others their tools', async () => {
  const messages = [1, 2].map(number => sampleMessage(number, { authorId: 'grace' }));
  channel.set({ messages, searchQuery: '' });
  renderInShell(<LiveChannel />);
  const [first, second] = document.querySelectorAll<HTMLElement>('[data-message-id]');
  fireEvent.pointerOver(first!);
  // Opens the choice of reactions, which ties the tools to the first message until the choice is
  // over.
  fireEvent.click(within(first!).getByRole('button', { name: 'React' }));
  const gone = toMessageTombstone({ ...messages[0]!, deletedAt: '2026-01-01' });
  // The deletion removes the message's tools while that choice is still open, so the list has to
  // let go of it without a click or key from the reader.
  act(() => channel.set({ messages: [gone, messages[1]!], searchQuery: '' }));
  fireEvent.pointerOver(second!);
  // Fails unless the second row has exactly one toolbar, which is the check itself.
  within(second!).getByRole('toolbar');
});
