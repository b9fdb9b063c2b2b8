/*
 * Drives the structure editor as a person would, with clicks, keys and drags, and checks the order
 * of channels, the callbacks and where the focus ends up. Sample holds the categories and applies
 * moves and deletions with the real category rules, so a test sees the editor drawn again with the
 * outcome. Renaming and dragging a channel go to mocks instead and change nothing on the screen.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { withChannelMoved, withoutCategory } from '../joined/categoryRules.ts';
import type { WorkspaceCategory } from '../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunityStructureEditor } from './CommunityStructureEditor.tsx';

const talk = { id: 'talk', name: 'Talk', channels: ['welcome', 'stars', 'moons'].map(name => sampleChannel(name)) };
const attic = { id: 'attic', name: 'Attic', channels: [sampleChannel('boxes', { categoryId: 'attic' })] };
/**
 * Stands for the channels without a category. Its own name isn't what the editor shows: the region
 * is found as "Other channels" below.
 */
const others = { id: 'sky-unplaced', name: 'Others', channels: [sampleChannel('lost')], isUnplaced: true as const };

/**
 * These two live as long as the file, while the other mocks are made anew at each drawing. The
 * exact calls expected below count on each being used by a single test.
 */
const onRenameCategory = vi.fn(async () => true);
const onBringChannel = vi.fn(async () => true);

/** Answers after a moment, as the backend does. */
function Sample({ first, userId }: { first: readonly WorkspaceCategory[]; userId: string }) {
  const [categories, setCategories] = useState(first);
  // Takes a function instead of a finished list, so that two moves in quick succession build on
  // each other. With a list worked out at the time of the click, the second would undo the first.
  const change = async (next: (categories: readonly WorkspaceCategory[]) => readonly WorkspaceCategory[]) => {
    await Promise.resolve();
    setCategories(next);
    return true;
  };
  // Built again at each drawing, so that the access below is worked out from the categories as
  // they are now.
  const community = sampleCommunity({ categories });
  return (
    <CommunityStructureEditor
      community={community}
      access={getCommunityAccess(userId, community)}
      onCreateCategory={vi.fn()}
      onRenameCategory={onRenameCategory}
      onDeleteCategory={id => change(current => withoutCategory(current, id))}
      onMoveCategory={vi.fn()}
      onBringChannel={onBringChannel}
      onBringCategory={vi.fn()}
      onMoveChannel={(...move) => change(current => withChannelMoved(current, ...move))}
      onCreateChannel={vi.fn()}
      onEditChannel={vi.fn()}
      onDeleteChannel={vi.fn()}
    />
  );
}
/**
 * The default person, ada, gets the buttons for deleting channels; grace doesn't.
 */
const show = (first: readonly WorkspaceCategory[], userId = 'ada') =>
  render(
    <I18nProvider locale="en">
      <Sample first={first} userId={userId} />
    </I18nProvider>,
  );
/**
 * The default region is looked up at each call, so it is the one on the screen at that time. A
 * name may occur several times, as "Edit" does on the category and on its channels; the first
 * match is the category's.
 */
const button = (name: string, place = screen.getByRole('region', { name: 'Talk' })) =>
  within(place).getAllByRole<HTMLButtonElement>('button', { name })[0]!;
/**
 * The async act lets the delayed answer of Sample arrive and be drawn before the test goes on.
 */
const press = (target: HTMLElement) => act(async () => void fireEvent.click(target));
const channels = () => screen.getAllByRole('listitem').map(row => row.getAttribute('aria-label'));

// Both clicks fall into one act, so the second comes before the first has been answered. Moons
// goes from third to second to first. The focus can stay because the button at the end is marked
// with aria-disabled, not disabled, and the same element moves along with its row.
test('two quick steps move a channel by two places, and the focus goes with it', async () => {
  show([talk]);
  const up = button('Move moons up');
  up.focus();
  await act(async () => {
    fireEvent.click(up);
    fireEvent.click(up);
  });
  expect(channels()).toEqual(['moons', 'welcome', 'stars']);
  expect(document.activeElement).toBe(up);
  expect(up.getAttribute('aria-disabled')).toBe('true');
});

// The detail of 1 marks a click by pointer. After it the order is welcome, moons, stars, and the
// press that lands on the button of stars still moves moons. Once the pointer has moved, the same
// button moves stars.
test('a pointer that stays where it is goes on moving the same channel', async () => {
  show([talk]);
  await act(async () => void fireEvent.click(button('Move moons up'), { detail: 1 }));
  await press(button('Move stars up'));
  expect(channels()).toEqual(['moons', 'welcome', 'stars']);
  fireEvent.pointerMove(document.body, { clientX: 40 });
  await press(button('Move stars up'));
  expect(channels()).toEqual(['moons', 'stars', 'welcome']);
});

// Opens the field twice: Escape must close it without a call, and submitting must hand over the
// name without the spaces around it and give the focus back to the edit button.
test('a category is renamed in place, and Escape leaves it as it was', async () => {
  show([talk, attic]);
  const edit = button('Edit');
  const write = async (name: string) => {
    await press(edit);
    const field = screen.getByLabelText<HTMLInputElement>('New name for Talk');
    expect(document.activeElement).toBe(field);
    fireEvent.change(field, { target: { value: name } });
    return field;
  };
  fireEvent.keyDown(await write('Chat'), { key: 'Escape' });
  expect(screen.queryByLabelText('New name for Talk')).toBeNull();
  expect(onRenameCategory).not.toHaveBeenCalled();
  await act(async () => void fireEvent.submit(await write(' Chat ')));
  expect(onRenameCategory).toHaveBeenCalledExactlyOnceWith('talk', 'Chat');
  expect(document.activeElement).toBe(edit);
});

// The group without a category doesn't count as a neighbour or as a second category: Talk can't be
// deleted or moved down past it. Its own region offers buttons for its channel alone, none for
// moving or for the category.
test('the last category of the community stays, and channels without one stand still', () => {
  show([talk, others]);
  expect(button('Delete').disabled).toBe(true);
  expect(button('Move Talk down').getAttribute('aria-disabled')).toBe('true');
  const rest = screen.getByRole('region', { name: 'Other channels' });
  expect(
    within(rest)
      .getAllByRole('button')
      .map(({ ariaLabel, textContent }) => ariaLabel ?? textContent),
  ).toEqual(['Access', 'Delete channel', 'Edit']);
});

test('only the owner deletes channels, and never the last one', () => {
  const { unmount } = show([{ ...talk, channels: [sampleChannel('welcome')] }]);
  const last = button('Delete channel');
  expect([last.getAttribute('aria-disabled'), last.dataset.tooltip]).toEqual([
    'true',
    'Create another channel before deleting the final channel.',
  ]);
  // Without this the delete button of the first editor would still be on the screen, and the check
  // for grace would find it.
  unmount();
  show([talk], 'grace');
  expect(screen.queryByRole('button', { name: 'Delete channel' })).toBeNull();
});

// The channels of the deleted category aren't lost: they follow those of Attic, in their old
// order. The click of the test doesn't move the focus by itself, so Delete is focused by hand
// first, and the end is waited for because the focus may move after the drawing.
test('the question names the category, and when it goes, what stands in its place has the focus', async () => {
  show([talk, attic]);
  button('Delete').focus();
  await press(button('Delete'));
  const question = screen.getByRole('alertdialog', { name: 'Delete Talk?' });
  await press(within(question).getByRole('button', { name: 'Delete' }));
  expect(channels()).toEqual(['boxes', 'welcome', 'stars', 'moons']);
  await vi.waitFor(() => expect(document.activeElement?.textContent).toContain('Attic'));
});

test('a channel without a category can be dragged into one, and nothing among those without', async () => {
  show([talk, others]);
  let held = '';
  // One object goes along with both events and carries the id from the start of the drag to the
  // drop, as the browser's would. The type is there from the beginning, and getData answers with
  // the id whatever type it is asked for.
  const dataTransfer = {
    types: ['application/x-channel'],
    setData: (_: string, id: string) => {
      held = id;
    },
    getData: () => held,
  };
  const row = (name: string) => screen.getByRole('listitem', { name }).firstElementChild!;
  const drag = (from: string, to: string) => {
    fireEvent.dragStart(row(from), { dataTransfer });
    return act(async () => void fireEvent.drop(row(to), { dataTransfer }));
  };
  await drag('stars', 'lost');
  // Nothing has a height here: all is below its middle.
  await drag('lost', 'welcome');
  // The first drag, onto a channel without a category, leaves no call. The second lands below the
  // middle of welcome, so after it, and the spot is named by what follows there: stars.
  expect(onBringChannel.mock.calls).toEqual([['lost', { categoryId: 'talk', nextId: 'stars' }]]);
});
