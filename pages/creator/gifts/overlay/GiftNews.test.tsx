import { act, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { GiftNews } from './GiftNews.tsx';

const look = { theme: 'classic', size: 'medium', hasSound: false } as const;
const give = (publicSender: string, secondsAgo: number, message: string | null = null) => ({
  giftId: publicSender,
  publicSender,
  message,
  amountKivo: 1_000,
  tier: 3 as const,
  createdAt: new Date(Date.now() - secondsAgo * 1_000).toISOString(),
});
const passTime = (seconds: number) => act(() => vi.advanceTimersByTime(seconds * 1_000));

beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

test('large gifts stand there one after the other, for as long as their words take to read', async () => {
  const gifts = [give('Old', 7), give('Ben', 1, 'x'.repeat(100)), give('Cem', 0)];
  renderInShell(<GiftNews gifts={gifts} look={look} isSilent />);
  const shown = () => screen.getByRole('status').textContent;
  expect(shown()).toMatch(/^Ben gives/);
  passTime(9);
  expect(shown()).toMatch(/^Ben gives/);
  passTime(2);
  expect(shown()).toMatch(/^Cem gives/);
  passTime(6);
  expect(shown()).toBe('');
});
