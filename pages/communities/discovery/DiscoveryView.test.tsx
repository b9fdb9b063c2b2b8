/*
 * Tests the discovery page through its props, with the listing service mocked and timers under the
 * tests' control. The first listing is asked for without a filter and later searches with one, and
 * the mock tells the two apart by that. Searching has two stages the tests keep separate: what is
 * already listed is filtered at once, while the backend, people and other things are asked after a
 * pause of 250 ms.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import { mapDiscoveryRow } from '../listing/discoveryCommunity.ts';
import { DiscoveryView } from './DiscoveryView.tsx';
import type { FoundThing } from './discoverySources.ts';
import type { ReadThings } from './view/SearchResults.tsx';

/**
 * The name serves as the id and is part of the description too, so a search for a name can match
 * either.
 */
const offer = (name: string, changes = {}) =>
  mapDiscoveryRow({
    id: name,
    name,
    accent_color: '',
    description: `All about ${name}`,
    icon_url: null,
    banner_url: null,
    member_count: 7,
    category: 'music',
    is_member: false,
    ...changes,
  });
/**
 * The accents, the bracket and the plus signs are there to show that a search folds letters and
 * takes special characters literally.
 */
const sky = offer('Gökyüzü (C++)', { category: 'study' });
const choir = offer('Choir', { discovery_join_policy: 'request' });
const own = offer('Own', { is_member: true });
/**
 * Not in the first listing; only a filtered one returns it, so seeing it proves that the backend
 * was asked.
 */
const hidden = offer('Hidden choir');

const list = vi.spyOn(communityDiscoveryService, 'listPublicCommunities');
/**
 * The callbacks and readers of the view, shared by all tests. Where a test gives one of them a
 * lasting answer, the next test still has it.
 */
const ways = {
  readThings: vi.fn(async (): Promise<ReadThings> => ({ things: {} })),
  findPeople: vi.fn(async (): Promise<ServiceResult<readonly FoundThing[]>> => ({ ok: true, data: [] })),
  hasAsked: vi.fn(() => false),
  isBanned: () => false,
  onJoin: vi.fn(async () => {}),
  onOpen: vi.fn(),
  onVisit: vi.fn(),
  onCreate: vi.fn(),
  onReport: vi.fn(),
};

/**
 * Takes the person's id so that a test can render the same page again for somebody else.
 */
const show = (userId = 'ada') => (
  <I18nProvider locale="en">
    <DiscoveryView userId={userId} initialQuery="" isMember={() => false} {...ways} />
  </I18nProvider>
);
/**
 * The names in the order of the page, so the expectations below check sorting as well.
 */
const names = () => screen.queryAllByRole('article').map(card => card.querySelector('h3')?.textContent);
const search = (text: string) => fireEvent.change(screen.getByRole('searchbox'), { target: { value: text } });
/**
 * Even pass(0) is useful: it lets promises that are already settled reach the page, such as the
 * first listing.
 */
const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
/**
 * Goes to whatever has the focus, as a real key would, so the focus must be set before.
 */
const press = (key: string) => fireEvent.keyDown(document.activeElement!, { key });

beforeEach(async () => {
  // Only these two are faked; everything else that depends on time runs as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Forgets the calls but not the answers that were set. The listing therefore gets its usual
  // answer again in the next line.
  vi.clearAllMocks();
  list.mockImplementation(async (_, filter) => ({ ok: true, data: filter ? [hidden] : [own, choir, sky] }));
});
afterEach(() => {
  // The page's next picture waits for one of them: let it come, or the tests after these see none.
  cleanup();
  vi.runAllTimers();
  vi.useRealTimers();
});

test('people see first what they don’t know yet, and find more by name and category', async () => {
  render(show());
  await pass(0);
  // The mock lists Own first, yet it comes last here, because the person is already a member.
  expect(names()).toEqual(['Choir', 'Gökyüzü (C++)', 'Own']);

  search('gokyuzu (');
  expect(names()).toEqual(['Gökyüzü (C++)']);
  // The match was found without accents, but the mark keeps the name as it is written.
  expect(document.querySelector('mark')?.textContent).toBe('Gökyüzü (');
  // The words may come in another order than in the name.
  search('c++ gokyuzu');
  expect(names()).toEqual(['Gökyüzü (C++)']);
  search('CHOIR');
  // Nothing has been awaited since typing, so this is the local filter alone. Hidden choir joins
  // it after the pause.
  expect(names()).toEqual(['Choir']);
  await pass(250);
  expect(names()).toEqual(['Hidden choir', 'Choir']);
  // The slice skips the first listing. Two earlier searches were replaced before their 250 ms were
  // over, so only the last one was ever sent.
  expect(list.mock.calls.slice(1)).toEqual([['ada', { query: 'CHOIR', category: null }]]);

  fireEvent.click(screen.getByRole('button', { name: /^Study/ }));
  // The one community in Study doesn't match CHOIR, and both choirs are in music.
  expect(names()).toEqual([]);
  list.mockResolvedValue({ ok: true, data: [] });
  await pass(250);
  screen.getByText('Nothing found for “CHOIR”');
  fireEvent.click(screen.getByRole('button', { name: 'Show everything' }));
  // Showing everything clears the category as well as the text, and puts the focus back into the
  // search.
  expect(names()).toHaveLength(3);
  expect(document.activeElement).toBe(screen.getByRole('searchbox'));
});

test('a community that says nothing of itself is called public, and not found by that', async () => {
  // The filtered answer is empty, so only the local filter could find Quiet.
  list.mockImplementation(async (_, filter) => ({
    ok: true,
    data: filter ? [] : [offer('Quiet', { description: null })],
  }));
  render(show());
  await pass(0);
  screen.getByText('A public Corvela community.');
  // The word stands only in the sentence shown in place of the missing description, which must not
  // be searched.
  search('public');
  expect(names()).toEqual([]);
});

test('Escape closes the menu of what was found, and leaves the search', async () => {
  render(show());
  await pass(0);
  search('choir');
  fireEvent.click(screen.getByRole('button', { name: 'More about Choir' }));
  await pass(0);
  // Escape in the search box would clear the text, so the key pressed in the menu must not get
  // through to it.
  fireEvent.keyDown(screen.getByRole('menuitem'), { key: 'Escape' });
  await pass(0);
  expect(screen.getByRole('searchbox')).toMatchObject({ value: 'choir' });
  expect(screen.queryByRole('menu')).toBeNull();
});

test('arrow keys go through what was found, and Escape leads back', async () => {
  render(show());
  await pass(0);
  // Each description begins with these words, so all three listed communities stay to be walked
  // through.
  search('all about');
  screen.getByRole('searchbox').focus();
  const focused = () => document.activeElement?.getAttribute('aria-label');
  press('ArrowUp');
  expect(focused()).toBe('Join: Gökyüzü (C++)');
  press('ArrowDown');
  expect(focused()).toBe('Open: Own');
  press('Escape');
  // Escape among the results does two things: it returns to the search box and empties it.
  expect(screen.getByRole('searchbox')).toMatchObject({ value: '' });
});

/**
 * The title doubles as the id, so titles within one group have to differ.
 */
const thing = (title: string, detail = '', about?: string): FoundThing => ({
  id: title,
  title,
  detail,
  about,
  start: null,
  open: vi.fn(),
});

test('a search finds people, streams and events as well, by kinds', async () => {
  // Four of the five events match "choir"; Chess is there to be left out.
  const evenings = ['Choir evening', 'Choir morning', 'Choir picnic', 'Choir night'].map(name => thing(name));
  const things = { events: [...evenings, thing('Chess')], live: [thing('Singing', 'Choir Mira')] };
  ways.readThings.mockResolvedValueOnce({ things });
  const mira = thing('Mira', '@choirmira');
  ways.findPeople.mockResolvedValue({ ok: true, data: [mira] });
  render(show());
  await pass(0);
  search('c');
  await pass(250);
  // One letter is too little to search for people.
  expect(ways.findPeople).not.toHaveBeenCalled();
  search('choir');
  await pass(250);
  const headings = () => screen.getAllByRole('heading', { level: 2 }).map(({ textContent }) => textContent);
  expect(headings()).toEqual(['Live', 'Communities', 'People', 'Upcoming events']);
  // Four events, one stream, one person and two communities, Choir and Hidden choir, make 8.
  screen.getByRole('button', { name: 'All: 8' });
  // Among all kinds only the first three events are shown, though the count says 4. Choosing the
  // kind shows the fourth.
  expect(screen.queryByText('Choir night')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Upcoming events: 4' }));
  expect(headings()).toEqual(['Upcoming events']);
  expect(screen.getAllByRole('listitem')).toHaveLength(4);
  fireEvent.click(screen.getByRole('button', { name: 'All: 8' }));
  screen.getByRole('searchbox').focus();
  press('ArrowDown');
  // Live is the first group on the page, so the first arrow key lands on its only entry.
  expect(document.activeElement?.textContent).toContain('Singing');

  // In a category there are only communities.
  fireEvent.click(screen.getByRole('button', { name: /^Music/ }));
  await pass(250);
  // Communities are articles and the other things are list items, so no list item means that only
  // communities are left.
  expect(screen.queryByRole('listitem')).toBeNull();
});

// "mira" is in the stream's detail and "clock" in what the event says about itself. "de" is in the
// event's detail, "3 de enero", and must not find it.
test.each([
  ['mira', ['Singing']],
  ['clock', ['Chess']],
  ['de', []],
])('a search for "%s" finds what is called or described so: %j', async (words, found) => {
  const things = { events: [thing('Chess', '3 de enero', 'Bring a clock')], live: [thing('Singing', 'Mira')] };
  ways.readThings.mockResolvedValueOnce({ things });
  render(show());
  search(words);
  await pass(250);
  // Looks at these two titles only, so people found by the same search don't matter.
  expect(['Chess', 'Singing'].filter(title => screen.queryByText(title))).toEqual(found);
});

// Each row lets one source fail once, after which the usual answer returns for the retry.
// Spreading the failure puts its error beside the empty things.
test.each([
  ['people', () => void ways.findPeople.mockResolvedValueOnce(failure('NETWORK'))],
  ['events', () => void ways.readThings.mockResolvedValueOnce({ things: {}, ...failure('NETWORK') })],
])('where %s couldn’t be searched, nobody reads that nothing was found', async (_, fail) => {
  list.mockResolvedValue({ ok: true, data: [] });
  ways.findPeople.mockResolvedValue({ ok: true, data: [] });
  // Has to come after the lasting answers are set and before rendering, so that the first search
  // meets the failure.
  fail();
  render(show());
  await pass(0);
  search('pavel');
  await pass(250);
  // The searched word is written on the page only in the message that nothing was found; what
  // stands in the search box is a value and not text.
  expect(screen.queryByText(/pavel/i)).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  await pass(250);
  screen.getByText(/pavel/i);
});

test('people may look into a community before they ask to join it', async () => {
  render(show());
  await pass(0);
  fireEvent.click(screen.getByRole('button', { name: 'Choir' }));
  // The callback gets the id, which is the same as the name here.
  expect(ways.onVisit).toHaveBeenCalledWith('Choir');
});

test('a request is sent once and stays sent', async () => {
  // Held open so that the second click comes while the first request is still under way.
  const answer = Promise.withResolvers<void>();
  ways.onJoin.mockReturnValue(answer.promise);
  render(show());
  await pass(0);
  fireEvent.click(screen.getByRole('button', { name: 'Ask to join: Choir' }));
  fireEvent.click(screen.getByRole('button', { name: 'Ask to join: Choir' }));
  expect(ways.onJoin).toHaveBeenCalledOnce();
  // Set before the request is answered, as the store would know of it by then. The button must not
  // offer to ask again in between.
  ways.hasAsked.mockReturnValue(true);
  await act(async () => answer.resolve());
  search('choir');
  expect(screen.getByRole('button', { name: 'Request sent: Choir' })).toMatchObject({ disabled: true });
  // Clearing the mocks keeps this answer, so it is taken back by hand for the tests that follow.
  ways.hasAsked.mockReturnValue(false);
});

test('a listing that failed without a network is read as soon as there is one', async () => {
  const become = controlNetwork('offline');
  // Fails only once: the next reading gets the usual three communities.
  list.mockResolvedValueOnce(failure('TIMEOUT'));
  render(show());
  await pass(0);
  expect(names()).toEqual([]);
  // Nobody presses a button here; the network's return alone has to start the second reading.
  become({ state: 'online' });
  await pass(0);
  expect(names()).toHaveLength(3);
});

test('a listing that failed is read again, and nobody sees that of somebody else', async () => {
  list.mockResolvedValueOnce(failure('TIMEOUT'));
  const view = render(show());
  await pass(0);
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await pass(0);
  expect(names()).toHaveLength(3);

  // This time the first listing is there and the search for more fails, which has to be told as
  // well.
  list.mockResolvedValueOnce(failure('TIMEOUT'));
  search('sky');
  await pass(250);
  screen.getByText('Communities couldn’t be loaded');
  search('');
  // Never settles, so the page for Ben stays without an answer of its own. Any name still shown
  // would have been read for Ada.
  list.mockReturnValue(new Promise(() => {}));
  view.rerender(show('ben'));
  expect(names()).toEqual([]);
});

test('while the operators have turned Discover off, people read so, and aren’t told to try again', async () => {
  // Fails every time, unlike the failures above, and its code asks for a different message without
  // a retry.
  list.mockResolvedValue(failure('FEATURE_PAUSED'));
  render(show());
  await pass(0);
  screen.getByText(/^This feature is temporarily unavailable/);
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
});

test('events that couldn’t be searched without a connection are searched once it is back', async () => {
  const become = controlNetwork('offline');
  list.mockResolvedValue({ ok: true, data: [] });
  // The listing works here and only the other things fail, so it is their search that has to be
  // repeated.
  ways.readThings.mockResolvedValueOnce({ things: {}, ...failure('NETWORK') });
  render(show());
  search('pavel');
  await pass(250);
  expect(screen.queryByText(/pavel/i)).toBeNull();
  become({ state: 'online' });
  // The repeated search gets an empty answer without an error, and only now may the page say that
  // nothing was found.
  await pass(250);
  screen.getByText(/pavel/i);
});
