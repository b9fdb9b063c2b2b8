import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { productOwnerService } from '../productOwnerService.ts';
import type { ProductOwnerWorkspace } from '../productOwnerWorkspace.ts';
import { createEditorState } from './editedProduct.ts';
import { useProductOwnerController } from './useProductOwnerController.ts';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a product that was handed in stays so when an earlier reading arrives late', async () => {
  vi.useFakeTimers();
  const draft = { draft: { version: '1', fields: {} }, structured: { payload: null }, latestRevision: null };
  const submitted = { ...draft, latestRevision: { state: 'submitted' } } as unknown as ProductOwnerWorkspace;
  let stored = draft as unknown as ProductOwnerWorkspace;
  vi.spyOn(productOwnerService, 'getWorkspace').mockImplementation(async () => {
    const data = { ...stored };
    await new Promise(done => setTimeout(done, 2_000));
    return { ok: true, data: { data, until: serverClock.now() + 30_000 } } as never;
  });
  vi.spyOn(productOwnerService, 'submitRevision').mockImplementation(async () => {
    stored = submitted;
    return { ok: true, data: submitted };
  });
  const { result } = renderHook(() => useProductOwnerController('kettles', 'kettle', createEditorState));
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
  await pass(2);
  act(() => result.current.loaded.reload());
  await act(() => result.current.submitRevision(result.current.edited.product!));
  await pass(2);
  expect(result.current.edited.product?.latestRevision?.state).toBe('submitted');
});
