import type { PictureSize, ProfileMediaCrop } from '../crop.ts';
import type { ProfileMediaKind } from '../mediaRecord.ts';

export interface ProcessedPicture {
  readonly picture: Blob;
  readonly thumbnail: Blob;
  /** The same for the same picture. */
  readonly hash: string;
}

type Work =
  | { readonly action: 'inspect'; readonly file: Blob }
  | {
      readonly action: 'process';
      readonly file: Blob;
      readonly kind: ProfileMediaKind;
      readonly crop: ProfileMediaCrop;
    };
export type PictureRequest = Work & { readonly id: string };
export type PictureReply =
  | { readonly id: string; readonly ok: true; readonly data: PictureSize | ProcessedPicture }
  | { readonly id: string; readonly ok: false; readonly message: string };

/** Both raise an error for what can't be read, and when the signal ends them. */
export interface PictureWorker {
  inspect(file: Blob, signal?: AbortSignal): Promise<PictureSize>;
  process(file: Blob, kind: ProfileMediaKind, crop: ProfileMediaCrop, signal?: AbortSignal): Promise<ProcessedPicture>;
}

/** Reads, cuts and packs pictures in a thread of its own: a photo of a good camera takes it a second. */
function createPictureWorker(start: () => Worker): PictureWorker {
  const waiting = new Map<string, PromiseWithResolvers<unknown>>();
  let worker: Worker | undefined;

  function open(): Worker {
    const opened = start();
    opened.onmessage = ({ data: reply }: MessageEvent<PictureReply>) => {
      if (reply.ok) waiting.get(reply.id)?.resolve(reply.data);
      else waiting.get(reply.id)?.reject(new Error(reply.message));
    };
    opened.onerror = () => {
      worker = undefined;
      opened.terminate();
      for (const { reject } of waiting.values()) reject(new Error('The image worker stopped unexpectedly.'));
    };
    return opened;
  }

  async function request(work: Work, signal?: AbortSignal): Promise<unknown> {
    signal?.throwIfAborted();
    const id = crypto.randomUUID();
    const answer = Promise.withResolvers<unknown>();
    const cancel = () => answer.reject(signal?.reason);
    waiting.set(id, answer);
    signal?.addEventListener('abort', cancel);
    try {
      worker ??= open();
      worker.postMessage({ ...work, id } satisfies PictureRequest);
      return await answer.promise;
    } finally {
      waiting.delete(id);
      signal?.removeEventListener('abort', cancel);
    }
  }

  return {
    inspect: (file, signal) => request({ action: 'inspect', file }, signal) as Promise<PictureSize>,
    process: (file, kind, crop, signal) =>
      request({ action: 'process', file, kind, crop }, signal) as Promise<ProcessedPicture>,
  };
}

export const pictureWorker = createPictureWorker(
  () => new Worker(new URL('./picture.worker.ts', import.meta.url), { type: 'module', name: 'zuvan-profile-media' }),
);
