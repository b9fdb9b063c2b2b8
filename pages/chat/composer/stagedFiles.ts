import { createStore, type ReadableStore } from '#core/state/store.ts';
import { type FilePreview, type FileRefusal, fileService } from '../files/fileService.ts';

/** A file that somebody has chosen for the message they are writing. */
export interface StagedFile<Attachment> extends FilePreview {
  readonly status: 'pending' | 'uploading' | 'uploaded' | 'failed' | 'canceled';
  /** In percent. */
  readonly progress: number;
  /** Why it failed, in the person's words. */
  readonly error?: string | undefined;
  /** It failed for want of a connection: another try is worth it once there is one. */
  readonly isHeldUp?: boolean;
  /** A failed file may have one as well: it is stored, and only its check is missing. */
  readonly attachment?: Attachment | undefined;
}

export type UploadAnswer<Attachment> =
  | { readonly ok: true; readonly data: Attachment }
  | { readonly ok: false; readonly error: unknown; readonly stored?: Attachment | undefined };

/** Goes on where an earlier try ended if the file has an attachment. May end early once the signal says so. */
export type Upload<Attachment> = (
  staged: StagedFile<Attachment>,
  options: { readonly signal: AbortSignal; readonly onProgress: (percent: number) => void },
) => Promise<UploadAnswer<Attachment>>;

interface StagedFilesNeeds<Attachment> {
  readonly upload: Upload<Attachment>;
  /** Takes a stored file back that no message has. */
  removeStored(attachment: Attachment): void;
  describeFailure(error: unknown): Pick<StagedFile<Attachment>, 'error' | 'isHeldUp'>;
  readonly files?: Pick<typeof fileService, 'validate' | 'createPreview' | 'revoke'>;
  readonly most?: number;
}

export interface StagedFiles<Attachment> extends ReadableStore<readonly StagedFile<Attachment>[]> {
  /** Answers those that can't be attached. What is beyond the limit is left out. */
  add(files: Iterable<File>): FileRefused[];
  /** Answers whether the file is stored now. */
  retry(id: string): Promise<boolean>;
  cancel(id: string): void;
  remove(id: string): void;
  clear(): void;
  /**
   * Uploads what isn't yet and hands everything on in the order of choosing. Files that were taken are gone afterwards;
   * false when one could not be uploaded or they were not taken.
   */
  deliver(take: (attachments: readonly Attachment[]) => boolean | Promise<boolean>): Promise<boolean>;
}

interface FileRefused extends FileRefusal {
  readonly file: File;
}

export function createStagedFiles<Attachment>({
  upload,
  removeStored,
  describeFailure,
  files: { validate, createPreview, revoke } = fileService,
  most = 4,
}: StagedFilesNeeds<Attachment>): StagedFiles<Attachment> {
  type Staged = StagedFile<Attachment>;
  const staged = createStore<readonly Staged[]>([]);
  const uploads = new Map<string, AbortController>();
  /** What a message is being made of: clearing leaves it in storage. */
  let handedOn: readonly string[] = [];

  const find = (id: string) => staged.getSnapshot().find(file => file.id === id);
  const change = (id: string, changes: Partial<Staged>) =>
    staged.update(all => all.map(file => (file.id === id ? { ...file, ...changes } : file)));

  function abort(id: string): void {
    uploads.get(id)?.abort();
    uploads.delete(id);
  }

  async function run(id: string): Promise<Attachment | undefined> {
    const file = find(id);
    if (!file || uploads.has(id)) return undefined;
    if (file.status === 'uploaded') return file.attachment;
    const handle = new AbortController();
    const { signal } = handle;
    uploads.set(id, handle);
    change(id, { status: 'uploading', progress: 0, error: undefined });
    const answer = await upload(file, {
      signal,
      onProgress: progress => signal.aborted || change(id, { progress }),
    }).catch((error: unknown): UploadAnswer<Attachment> => ({ ok: false, error, stored: file.attachment }));
    const attachment = answer.ok ? answer.data : answer.stored;
    if (signal.aborted) {
      if (attachment) removeStored(attachment);
      return undefined;
    }
    uploads.delete(id);
    if (answer.ok) change(id, { status: 'uploaded', progress: 100, attachment });
    else change(id, { status: 'failed', progress: 0, attachment, ...describeFailure(answer.error) });
    return answer.ok ? attachment : undefined;
  }

  function drop(ids: readonly string[]): void {
    staged
      .getSnapshot()
      .filter(({ id }) => ids.includes(id))
      .forEach(revoke);
    staged.update(all => all.filter(({ id }) => !ids.includes(id)));
  }

  function remove(id: string): void {
    const { attachment } = find(id) ?? {};
    // A running upload looks after what it has stored.
    if (attachment && !uploads.has(id) && !handedOn.includes(id)) removeStored(attachment);
    abort(id);
    drop([id]);
  }

  return {
    getSnapshot: staged.getSnapshot,
    subscribe: staged.subscribe,
    add(files) {
      const checked = Array.from(files, file => ({ file, verdict: validate(file) }));
      const room = Math.max(most - staged.getSnapshot().length, 0);
      const accepted = checked.filter(({ verdict }) => verdict.ok).slice(0, room);
      const added = accepted.map(({ file }): Staged => ({ ...createPreview(file), status: 'pending', progress: 0 }));
      staged.update(all => [...all, ...added]);
      return checked.flatMap(({ file, verdict }) => (verdict.ok ? [] : { ...verdict, file }));
    },
    retry: async id => (await run(id)) !== undefined,
    cancel(id) {
      if (!uploads.has(id)) return;
      abort(id);
      change(id, { status: 'canceled', progress: 0, attachment: undefined });
    },
    remove,
    clear() {
      for (const { id } of staged.getSnapshot()) remove(id);
    },
    async deliver(take) {
      const ids = staged.getSnapshot().map(({ id }) => id);
      const attachments: Attachment[] = [];
      for (const id of ids) {
        const attachment = await run(id);
        if (!attachment) return false;
        attachments.push(attachment);
      }
      handedOn = ids;
      try {
        const isTaken = await take(attachments);
        if (isTaken) drop(ids);
        return isTaken;
      } finally {
        handedOn = [];
      }
    },
  };
}
