import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { LinkPreviewResult } from '../links/linkPreview.ts';
import { linkPreviewClient } from '../links/linkPreviewClient.ts';
import { MentionHoverCard } from './MentionHoverCard.tsx';
import { placeHoverCard } from './mentions/placeHoverCard.ts';

const load = vi.spyOn(linkPreviewClient, 'loadLinkPreview');
const ada = {
  classification: 'PROFILE',
  userId: 'ada',
  displayName: 'Ada Lovelace',
  handle: 'ada',
  followerCount: null,
} as LinkPreviewResult;
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  load.mockReset();
});

function show() {
  renderInShell(
    <>
      <button type="button">Before</button>
      <MentionHoverCard userId="ada" handle="ada">
        <a href="https://corvela.example/@ada">@ada</a>
      </MentionHoverCard>
    </>,
  );
  return screen.getByText('@ada');
}
const wait = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds));
const card = () => screen.queryByRole('dialog', { name: 'Ada Lovelace' });

test('a resting pointer sees the person once they are known, and can cross over to the card', async () => {
  const { promise, resolve } = Promise.withResolvers<LinkPreviewResult>();
  load.mockReturnValue(promise);
  const name = show();
  fireEvent.pointerEnter(name, { pointerType: 'mouse' });
  await wait(350);
  expect(card()).toBeNull();
  resolve(ada);
  await wait(0);
  expect(name.getAttribute('aria-controls')).toBe(card()?.id);
  fireEvent.pointerLeave(name, { pointerType: 'mouse' });
  fireEvent.pointerEnter(card()!);
  await wait(1_000);
  expect(card()).toBeTruthy();
  fireEvent.pointerLeave(card()!);
  await wait(120);
  expect(card()).toBeNull();
});

test('Escape gives the focus back without opening the card again', async () => {
  load.mockResolvedValue(ada);
  const name = show();
  fireEvent.pointerDown(name, { pointerType: 'touch' });
  await wait(500);
  screen.getByRole('link', { name: 'View profile' }).focus();
  fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
  await wait(1_000);
  expect(card()).toBeNull();
  expect(document.activeElement).toBe(name);
});

test('whoever comes by keys sees it, and whoever is led back to the name doesn’t', async () => {
  load.mockResolvedValue(ada);
  const name = show();
  act(() => name.focus());
  await wait(1_000);
  expect(card()).toBeNull();
  act(() => screen.getByText('Before').focus());
  act(() => name.focus());
  await wait(1_000);
  expect(card()).toBeTruthy();
});

test.each([{ ...ada, userId: 'ben' }, { classification: 'UNAVAILABLE' } as const])(
  'shows nobody else: %o',
  async found => {
    load.mockResolvedValue(found as LinkPreviewResult);
    const name = show();
    fireEvent.pointerEnter(name, { pointerType: 'mouse' });
    await wait(350);
    expect([card(), name.getAttribute('aria-expanded')]).toEqual([null, 'false']);
  },
);

test.each([
  [
    { top: 100, bottom: 120, left: 40 },
    { top: 120, left: 40, above: false },
  ],
  [
    { top: 500, bottom: 520, left: 700 },
    { top: 500, left: 432, above: true },
  ],
  [
    { top: 100, bottom: 120, left: -20 },
    { top: 120, left: 8, above: false },
  ],
])('beside %o it stands at %o', (name, position) =>
  expect(placeHoverCard(name, { innerWidth: 800, innerHeight: 600 })).toEqual(position),
);
