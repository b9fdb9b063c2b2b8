import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import type { WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import type { ChannelFiles } from '../channelFiles.ts';
import type { Upload } from '../stagedFiles.ts';
import type { ChannelOfPerson } from './storeInChannel.ts';

/** Storage doesn't tell how far it is, so the bar moves on by itself and waits before the end. */
const progressPause = 140;
const progressStep = 18;
const lastProgress = 92;

/** Stores a file for a message of this channel and has it checked. */
export const uploadToChannel =
  (place: ChannelOfPerson, files: ChannelFiles): Upload<WorkspaceAttachment> =>
  async ({ attachment: earlier, file }, { signal, onProgress }) => {
    let progress = earlier ? 55 : 12;
    onProgress(progress);
    const ticker = setInterval(() => {
      progress = Math.min(progress + progressStep, lastProgress);
      onProgress(progress);
    }, progressPause);
    try {
      const checked = await files.store(place, file, earlier, signal);
      if (checked.ok && !earlier && !signal.aborted) {
        const sizeBucket = file.size < 1024 ** 2 ? 'under_1mb' : '1mb_plus';
        analyticsService.trackEvent('upload_success', { kind: checked.data.type, sizeBucket });
      }
      return checked;
    } finally {
      clearInterval(ticker);
    }
  };
