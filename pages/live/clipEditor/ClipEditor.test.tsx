/*
 * Drives the clip editor in a rendered shell through its sliders, checkboxes and buttons, and
 * checks which draft reaches `onPublish`. The preview resolves to null throughout, so nothing here
 * depends on a film being loaded. Each test opens its own editor and gets the publishing mock
 * back, whose answer it can replace before pressing the button.
 */
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import type { ClipReplay } from '../clips/clipRecords.ts';
import { ClipEditor } from './ClipEditor.tsx';

/**
 * Ten minutes long, with one stretch from 40 to 50 seconds that no clip may touch; the tests move
 * the end of the cut into or away from it.
 */
const recording: ClipReplay = {
  id: 'evening',
  title: 'Kettles',
  durationMs: 600_000,
  sourceAspectRatio: 16 / 9,
  canClip: true,
  communityName: 'Tea House',
  communityShareAllowed: true,
  excludedRanges: [{ startMs: 40_000, endMs: 50_000 }],
};

/**
 * `source` overrides single fields of the recording. Publishing succeeds unless a test queues
 * another answer on the returned mock.
 */
function open(source: Partial<ClipReplay> = {}) {
  const publish = vi.fn().mockResolvedValue({ ok: true, data: undefined });
  const resolvePreview = async () => null;
  renderInShell(
    <ClipEditor
      source={{ ...recording, ...source }}
      resolvePreview={resolvePreview}
      onPublish={publish}
      onCancel={vi.fn()}
    />,
  );
  return publish;
}
const press = (name: string, key: string, shiftKey = false) =>
  fireEvent.keyDown(screen.getByRole('slider', { name }), { key, shiftKey });
const button = () => screen.getByRole('button', { name: 'Publish clip' });

test('an upright clip is cut with the keys alone, also without a preview', async () => {
  const publish = open();
  await screen.findByText(/no preview/);
  for (const name of ['Start', 'Start']) press(name, 'ArrowRight', true);
  press('What the clip shows of the picture', 'End');
  fireEvent.change(screen.getByRole('textbox'), { target: { value: ' The whistle ' } });
  fireEvent.click(screen.getByRole('checkbox', { name: 'Tea House' }));
  fireEvent.click(button());
  // The title arrives trimmed and the unticked community as false. An upright cut of a 16:9
  // picture is (9/16) / (16/9) = 81/256 of its width, so with the frame at its far end `x` is 1 -
  // 81/256 = 175/256.
  expect(publish).toHaveBeenCalledExactlyOnceWith({
    title: 'The whistle',
    startMs: 10_000,
    endMs: 30_000,
    orientation: '9:16',
    crop: { x: 175 / 256, y: 0, width: 81 / 256, height: 1 },
    targets: { profile: true, feed: true, community: false },
  });
});

test('what was refused stays as it was, and can be tried again', async () => {
  const publish = open();
  // Holds for one call; the second press meets the mock's usual success.
  publish.mockResolvedValueOnce(failure('NETWORK'));
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'The whistle' } });
  fireEvent.click(button());
  await screen.findByRole('alert');
  fireEvent.click(button());
  await waitFor(() => expect(publish).toHaveBeenCalledTimes(2));
  // Equal drafts show that the refusal reset neither the title nor the cut.
  expect(publish.mock.lastCall).toEqual(publish.mock.calls[0]);
});

test('whoever was led elsewhere reads there that their clip wasn’t published', async () => {
  const push = vi.spyOn(toasts, 'pushToast');
  const { promise, resolve } = Promise.withResolvers<ServiceResult>();
  open().mockReturnValueOnce(promise);
  fireEvent.click(button());
  // Unmounts the editor while the answer is still pending. Resolving before this would show the
  // refusal in the editor and no toast.
  cleanup();
  resolve(failure('NETWORK'));
  await waitFor(() => expect(push).toHaveBeenCalledOnce());
});

test('a clip has to be long enough, free to be shown, and shown somewhere', async () => {
  const publish = open({ communityShareAllowed: false });
  expect(screen.queryByRole('checkbox', { name: 'Tea House' })).toBeNull();
  press('End', 'End');
  await screen.findByText(/can’t be in a clip/);
  expect(button()).toHaveProperty('disabled', true);
  press('End', 'Home');
  expect(button()).toHaveProperty('disabled', false);
  // The community is still ticked in the editor's initial choices, but without permission it
  // doesn't count, so unticking these two leaves no place.
  for (const name of ['Your profile', 'Clips']) fireEvent.click(screen.getByRole('checkbox', { name }));
  await screen.findByText('Choose at least one place.');
  // Submits the form directly, past the disabled button, to reach the check inside `publish`
  // itself.
  fireEvent.submit(button().closest('form')!);
  expect(publish).not.toHaveBeenCalled();
});

test('less than five seconds make no clip', () => {
  open({ durationMs: 4900 });
  screen.getByText(/too short/);
  press('End', 'ArrowLeft');
  // The slider counts in seconds. With less than the minimum to work with, the key must leave the
  // end at 4.9.
  expect(screen.getByRole('slider', { name: 'End' }).getAttribute('aria-valuenow')).toBe('4.9');
  expect(button()).toHaveProperty('disabled', true);
});
