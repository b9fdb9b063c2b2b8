import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '../network/controlNetwork.ts';
import { failure, type ServiceResult } from '../values/serviceResult.ts';
import { lookAgain } from './lookAgain.ts';
import { useLoaded } from './useLoaded.ts';

/** Shows a place whose words come when the test says so. */
function show() {
  const requests: {
    place: string | undefined;
    signal: AbortSignal;
    answer(result: ServiceResult<string>): Promise<void>;
  }[] = [];
  const view = renderHook(
    ({ place }) =>
      useLoaded(place, signal => {
        const { promise, resolve } = Promise.withResolvers<ServiceResult<string>>();
        requests.push({ place, signal, answer: result => act(async () => resolve(result)) });
        return promise;
      }),
    { initialProps: { place: 'a' as string | undefined } },
  );
  return { ...view, requests, shown: () => view.result.current };
}
const there = (data: string) => ({ ok: true, data }) as const;

test('a view never shows one place under the name of another', async () => {
  const { rerender, requests, shown } = show();
  await requests[0]?.answer(there('words of a'));
  expect(shown()).toMatchObject({ state: 'there', data: 'words of a' });
  rerender({ place: 'b' });
  expect(shown().state).toBe('waiting');
  rerender({ place: 'c' });
  expect(requests.map(({ place, signal }) => [place, signal.aborted])).toEqual([
    ['a', true],
    ['b', true],
    ['c', false],
  ]);
  await requests[2]?.answer(there('words of c'));
  await requests[1]?.answer(there('words of b'));
  expect(shown()).toMatchObject({ state: 'there', data: 'words of c' });
  rerender({ place: undefined });
  expect([shown().state, requests.length]).toEqual(['waiting', 3]);
});

test('what is there stays while it is read again, and when that fails', async () => {
  const { requests, shown } = show();
  await requests[0]?.answer(failure('NETWORK'));
  expect(shown()).toMatchObject({ state: 'failed', error: { code: 'NETWORK' } });
  act(() => shown().reload());
  expect(shown().state).toBe('waiting');
  await requests[1]?.answer(there('old'));
  act(() => shown().reload());
  expect(shown()).toMatchObject({ state: 'there', data: 'old' });
  await requests[2]?.answer(failure('NETWORK'));
  expect(shown()).toMatchObject({ state: 'there', data: 'old', error: { code: 'NETWORK' } });
});

test('whoever is told of one change after the other sees them all the same', async () => {
  const { requests, shown } = show();
  for (let change = 0; change < 5; change++) act(() => shown().reload());
  await requests[1]?.answer(there('some'));
  expect(shown()).toMatchObject({ state: 'there', data: 'some' });
  await requests[2]?.answer(there('all'));
  expect([shown().data, requests.length]).toEqual(['all', 3]);
});

test('whoever is told to look whether something was done sees what there is by now', async () => {
  const { requests, shown } = show();
  await requests[0]?.answer(there('old'));
  act(() => lookAgain.tell());
  await requests[1]?.answer(there('new'));
  expect(shown()).toMatchObject({ state: 'there', data: 'new' });
});

test('nobody waits for ever where a service raises in place of answering', async () => {
  const load = vi.fn(async (): Promise<ServiceResult<string>> => there('words'));
  load.mockRejectedValueOnce(new TypeError('null is no list'));
  const { result } = renderHook(() => useLoaded('a', load));
  await vi.waitFor(() => expect(result.current.state).toBe('failed'));
  act(() => result.current.reload());
  await vi.waitFor(() => expect(result.current).toMatchObject({ state: 'there', data: 'words' }));
});

test('an answer that was asked for before a change doesn’t take the change back', async () => {
  const { requests, shown } = show();
  await requests[0]?.answer(there('one'));
  act(() => shown().update(words => `${words}, two`));
  expect(requests).toHaveLength(1);
  act(() => shown().reload());
  act(() => shown().update(words => `${words}, three`));
  await requests[1]?.answer(there('one'));
  expect(shown()).toMatchObject({ data: 'one, two, three' });
  await requests[2]?.answer(there('all three'));
  expect(shown()).toMatchObject({ data: 'all three' });
});

test('what somebody has just changed stays also where others change something all the time', async () => {
  const { requests, shown } = show();
  await requests[0]?.answer(there('old'));
  act(() => shown().reload());
  act(() => shown().reload());
  act(() => shown().update(() => 'mine'));
  // By now it is stored, and the last answer was asked for before.
  act(() => shown().reload());
  await requests[3]?.answer(there('old'));
  expect(shown().data).toBe('mine');
  await requests[4]?.answer(there('mine and theirs'));
  expect(shown().data).toBe('mine and theirs');
});

test('a search is read when the person pauses, and the last results stay until then', async () => {
  vi.useFakeTimers();
  const load = vi.fn(async (search: string) => there(`found ${search}`));
  const view = renderHook(({ search }) => useLoaded('a', () => load(search), search), { initialProps: { search: '' } });
  await act(() => vi.advanceTimersByTimeAsync(0));
  for (const search of ['t', 'te', 'tea']) view.rerender({ search });
  expect(view.result.current).toMatchObject({ data: 'found ' });
  await act(() => vi.advanceTimersByTimeAsync(200));
  expect(view.result.current).toMatchObject({ data: 'found tea' });
  expect(load).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

test('what couldn’t be found isn’t answered with what another search has found', async () => {
  vi.useFakeTimers();
  const load = vi.fn(async (search: string): Promise<ServiceResult<string>> => there(`found ${search}`));
  const view = renderHook(({ search }) => useLoaded('a', () => load(search), search), { initialProps: { search: '' } });
  await act(() => vi.advanceTimersByTimeAsync(0));
  load.mockImplementation(async () => failure('UNAVAILABLE'));
  await act(async () => view.result.current.reload());
  expect(view.result.current).toMatchObject({ state: 'there', data: 'found ', error: { code: 'UNAVAILABLE' } });
  view.rerender({ search: 'tea' });
  await act(() => vi.advanceTimersByTimeAsync(200));
  expect(view.result.current).toMatchObject({ state: 'failed', error: { code: 'UNAVAILABLE' } });
  vi.useRealTimers();
});

test('only what failed is read again when the connection is back', async () => {
  const network = controlNetwork();
  const { requests } = show();
  network({ state: 'offline' });
  await requests[0]?.answer(failure('NETWORK'));
  network({ state: 'online' });
  await requests[1]?.answer(there('words'));
  network({ state: 'offline' });
  network({ state: 'online' });
  expect(requests).toHaveLength(2);
  vi.restoreAllMocks();
});

test('what failed in an outage too short for any check is read again with the live connection', async () => {
  const network = controlNetwork();
  const { requests } = show();
  await requests[0]?.answer(failure('NETWORK'));
  network({ realtime: 'healthy' });
  expect(requests).toHaveLength(2);
  vi.restoreAllMocks();
});

test('what was asked in an outage and fails only after it is read again, too', async () => {
  vi.useFakeTimers();
  const network = controlNetwork('offline');
  const { requests, shown } = show();
  network({ state: 'online' });
  await requests[0]?.answer(failure('NETWORK'));
  expect(requests).toHaveLength(1);
  act(() => vi.advanceTimersByTime(16_000));
  await requests[1]?.answer(there('words'));
  expect(shown()).toMatchObject({ data: 'words' });
  vi.useRealTimers();
  vi.restoreAllMocks();
});
