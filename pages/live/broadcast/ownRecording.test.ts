import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { clipsService } from '../clips/clipsService.ts';
import { recordedStreams } from '../recording/recordedStreams.ts';
import { ownRecording } from './ownRecording.ts';
import { ownStream } from './ownStream.ts';

test('the others hear of a recording before it begins, and that there is none only from the backend', async () => {
  const tell = vi.fn();
  const features = [{ name: 'sample', provides: [standIn(recordedStreams, { tell })] }];
  const { use } = createShell({ features, userId: 'ada', report: vi.fn() });
  use(ownStream).set('kettles');
  vi.spyOn(clipsService, 'requestCapture').mockImplementation(async () => {
    expect(tell).toHaveBeenLastCalledWith('kettles');
    return failure('NETWORK');
  });
  const look = vi.spyOn(clipsService, 'captureStatus').mockResolvedValue({ ok: true, data: 'RECORDING' });
  await use(ownRecording).begin('kettles');
  await vi.waitFor(() => expect(tell).toHaveBeenCalledTimes(2));
  expect(tell).toHaveBeenLastCalledWith('kettles');
  look.mockResolvedValue({ ok: true, data: 'AVAILABLE' });
  await use(ownRecording).begin('kettles');
  await vi.waitFor(() => expect(tell).toHaveBeenLastCalledWith(null));
  vi.restoreAllMocks();
});

test('whoever relies on a recording hears once that it has failed', async () => {
  const say = vi.spyOn(toasts, 'pushToast').mockReturnValue();
  const { use } = createShell({ features: [], userId: 'ada', report: vi.fn() });
  use(ownStream).set('kettles');
  const { learn } = use(ownRecording);
  for (const status of ['FAILED', 'RECORDING', 'FAILED', 'FAILED']) learn('kettles', status);
  await vi.waitFor(() => expect(say).toHaveBeenCalledExactlyOnceWith('The recording didn’t work out'));
  vi.restoreAllMocks();
});
