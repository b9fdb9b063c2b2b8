import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Fresh } from '#business/contract/businessCalls.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createFreshAnswers } from './freshAnswers.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const granted = (): ServiceResult<Fresh<string>> => ({ ok: true, data: { data: 'yes', until: Date.now() + 30_000 } });

const troubles = ['NETWORK', 'AUTH_REQUIRED', 'SESSION_INVALID', 'STATE_CHANGED', 'a fault'];
test.each(troubles)(
  'an answer is renewed in time, outlives %s until its end, and goes with a refusal',
  async trouble => {
    let answer = granted;
    const question = vi.fn(async () => answer());
    const answers = createFreshAnswers<string>(Date.now);
    const known = () => answers.getSnapshot().get(question);
    const stop = answers.follow([question, question]);
    await vi.advanceTimersByTimeAsync(25_000);
    expect([known(), question.mock.calls.length]).toEqual([{ data: 'yes' }, 2]);

    answer = () => {
      if (trouble === 'a fault') throw new Error(trouble);
      return failure(trouble);
    };
    await vi.advanceTimersByTimeAsync(29_000);
    expect(known()).toEqual({ data: 'yes' });
    await vi.advanceTimersByTimeAsync(1_000);
    expect(known()).toEqual({ data: 'yes', error: { code: expect.any(String) } });
    answer = granted;
    await vi.advanceTimersByTimeAsync(7_000);
    expect(known()).toEqual({ data: 'yes' });

    answer = () => failure('PERMISSION_DENIED');
    answers.renew();
    const before = question.mock.calls.length;
    for (let second = 0; second <= 30; second += 1) {
      await vi.advanceTimersByTimeAsync(second && 1_000);
      expect(known()).toEqual({ refusal: { code: 'PERMISSION_DENIED' } });
    }
    expect(question).toHaveBeenCalledTimes(before + 1);
    stop();
    const asked = question.mock.calls.length;
    await vi.advanceTimersByTimeAsync(60_000);
    expect(question).toHaveBeenCalledTimes(asked);
  },
);

test('an answer that counts for months is not asked for again at once', async () => {
  const months = { ok: true, data: { data: 'yes', until: Date.now() + 2 ** 33 } } as const;
  const question = vi.fn(async () => months);
  const answers = createFreshAnswers<string>(Date.now);
  const stop = answers.follow([question]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([answers.getSnapshot().get(question), question.mock.calls.length]).toEqual([{ data: 'yes' }, 1]);
  stop();
});

test('desks that open one after the other ask for each list once', async () => {
  const [appeals, payouts] = [vi.fn(async () => granted()), vi.fn(async () => granted())];
  const answers = createFreshAnswers<string>(Date.now);
  const stopFirst = answers.follow([appeals]);
  stopFirst();
  const stop = answers.follow([appeals, payouts]);
  await vi.advanceTimersByTimeAsync(1_000);
  expect([appeals, payouts].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  expect(answers.getSnapshot().get(appeals)).toEqual({ data: 'yes' });

  stop();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(appeals).toHaveBeenCalledOnce();
  expect(answers.getSnapshot().size).toBe(0);
});
