/*
 * Takes an attachment from the uploaded file to the address that a reader loads: it saves a
 * pending row, has a backend function scan the file, and lists the files of sent messages with
 * signed addresses. A page can be listed in two steps: `listWithoutAddresses` answers with the
 * bare rows, remembers them and starts the signing, and `listForMessages` then reuses those rows
 * if they cover what it is asked for. Full-size and small versions are resolved through the same
 * address cache, so the second step can profit from the first. Expected failures come back as
 * results with a code.
 */
import { ask } from '#core/backend/ask.ts';
import { noBackend, readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type AttachmentRow, attachmentColumns, mapAttachmentRow } from './attachmentRow.ts';
import { isSafeStoragePath, mostSignedPaths } from './attachmentSigning.ts';
import type { MessageAttachment } from './messageAttachment.ts';
import { createUrlResolver } from './resolveAttachmentUrls.ts';
import { type SignedUrlCache, signedUrlCache } from './signedUrlCache.ts';
import { createSmallVersionResolver } from './storing/resolveSmallVersions.ts';
import type { AttachmentUploadResult } from './uploadService.ts';

type PassedScan = 'clean' | 'skipped_development';

export interface AttachmentService {
  createPendingAttachmentMetadata(input: {
    readonly upload: AttachmentUploadResult;
  }): Promise<ServiceResult<MessageAttachment>>;
  completePendingAttachmentSafetyCheck(attachmentId: string): Promise<ServiceResult<PassedScan>>;
  /** An address that works for an hour. `forceRefresh` after one has failed. */
  createVerifiedAttachmentUrl(
    storagePath: string,
    options?: { readonly forceRefresh?: boolean },
  ): Promise<ServiceResult<string>>;
  /**
   * The files of at most 100 messages, as far as they passed their scan. Those of the last messages get an address,
   * forty in all; for each further one ask `createVerifiedAttachmentUrl` when it is about to be seen.
   */
  listForMessages(messageIds: readonly string[]): Promise<ServiceResult<readonly MessageAttachment[]>>;
  /** The same before they have addresses: enough to know how much room they need. The addresses are on their way. */
  listWithoutAddresses(messageIds: readonly string[]): Promise<ServiceResult<readonly MessageAttachment[]>>;
}

const mostMessages = 100;
/**
 * Serves twice: as the filter of the listing and as the answers that count as a passed scan. A
 * status added here makes files visible to readers.
 */
const passedScans = ['clean', 'skipped_development'] satisfies PassedScan[];
const refusals = {
  list: failure('ATTACHMENT_METADATA_LIST_FAILED', 'Could not load message attachments.'),
  create: failure('ATTACHMENT_METADATA_CREATE_FAILED', 'Could not save attachment metadata.'),
  scan: failure('ATTACHMENT_SCAN_FAILED', 'Attachment safety check could not complete. Retry the media file.'),
};

interface AttachmentNeeds extends Pick<ServiceBackend, 'getClient'> {
  readonly addresses: SignedUrlCache;
}

export function createAttachmentService({ getClient, addresses }: AttachmentNeeds): AttachmentService {
  const resolveUrls = createUrlResolver(addresses);
  const resolveSmallVersions = createSmallVersionResolver(addresses);
  /** Of the page that was read last: it shows before its files have addresses, which are asked for next. */
  let lastPage: readonly MessageAttachment[] = [];

  async function readFiles(messageIds: readonly string[]): Promise<ServiceResult<readonly MessageAttachment[]>> {
    // Duplicates and empty ids go before the cut, so they don't use up places. Ids beyond the
    // limit are dropped silently: of 120 different ones, the first 100 are read.
    const ids = [...new Set(messageIds)].filter(Boolean).slice(0, mostMessages);
    // Without ids there is nothing to ask for, and an empty list is a success.
    if (!ids.length) return { ok: true, data: [] };
    // Rows come back by creation time, not in the order of `messageIds`; `findAddresses` makes up
    // for that with its own sorting.
    return ask(
      getClient,
      client =>
        client
          .from('attachments')
          .select<string, AttachmentRow>(attachmentColumns)
          .in('message_id', ids)
          .eq('status', 'attached')
          .in('scan_status', passedScans)
          .order('created_at'),
      refusals.list,
      rows => rows.map(mapAttachmentRow),
    );
  }

  async function findAddresses(
    messageIds: readonly string[],
    files: readonly MessageAttachment[],
  ): Promise<{ urls: ReadonlyMap<string, string>; small: ReadonlyMap<string, string> }> {
    const client = getClient();
    // Empty maps rather than a failure: the files are still listed, just without new addresses.
    if (!client || !files.length) return { urls: new Map(), small: new Map() };
    // Ranks messages by their position in the request, so callers have to pass them from oldest to
    // latest. For the ids a, b, c the files of c have rank 2 and come first.
    const place = new Map(messageIds.map((id, index) => [id, index]));
    // `toSorted` makes a copy, which leaves the caller's files in their order. Each file was read
    // for one of these ids, so its rank exists.
    const latestFirst = files.toSorted((a, b) => place.get(b.messageId ?? '')! - place.get(a.messageId ?? '')!);
    // Both kinds are asked for side by side. The small versions are cut to the first forty here,
    // while `resolveUrls` gets the whole list, so the sorting decides who goes first in both.
    const [urls, small] = await Promise.all([
      resolveUrls(
        client,
        latestFirst.map(file => file.storagePath),
      ),
      resolveSmallVersions(client, latestFirst.slice(0, mostSignedPaths)),
    ]);
    return { urls, small };
  }

  return {
    async createPendingAttachmentMetadata({ upload }) {
      if (!upload.storagePath.trim()) return failure('VALIDATION_ERROR', 'Storage path is required.');
      const client = getClient();
      if (!client) return noBackend();
      // Asked for now and not taken from the upload, because the session may have changed while
      // the file was on its way.
      const userId = await readOwnId(client);
      if (!userId) return failure('AUTH_REQUIRED', 'Sign in before saving attachment metadata.');
      // Must come before the insert, or a row would be written for one person under the session of
      // another.
      if (upload.userId !== userId) {
        return failure('AUTH_REQUIRED', 'Your session changed while the attachment was uploading. Retry the image.');
      }
      // Both addresses are stored as null, since signed ones expire; `listForMessages` fills them
      // in. The scan status isn't sent either, so a new row has the one that the database gives
      // it.
      const file = {
        uploader_id: upload.userId,
        storage_path: upload.storagePath,
        file_name: upload.fileName,
        mime_type: upload.mimeType,
        size_bytes: upload.sizeBytes,
        attachment_type: upload.attachmentType,
        public_url: null,
        thumbnail_url: null,
        width: upload.width,
        height: upload.height,
        status: 'pending',
      };
      const stored = await ask(
        getClient,
        client => client.from('attachments').insert(file).select<string, AttachmentRow>(attachmentColumns).single(),
        refusals.create,
        mapAttachmentRow,
      );
      // An insert can succeed although its answer gets lost. The callback looks for the row by its
      // storage path, and `single` accepts the find only if exactly one row has that path.
      return settleOnce(stored, async () => {
        const place = { storage_path: upload.storagePath };
        const found = await ask(
          getClient,
          client => client.from('attachments').select<string, AttachmentRow>(attachmentColumns).match(place).single(),
          refusals.create,
          mapAttachmentRow,
        );
        return found.ok ? found.data : undefined;
      });
    },

    async completePendingAttachmentSafetyCheck(attachmentId) {
      if (!attachmentId.trim()) return failure('VALIDATION_ERROR', 'Attachment ID is required.');
      const body = { attachmentId };
      // The function's reply passes only with a status from `passedScans`; any other status, or an
      // empty reply, is mapped to undefined.
      return ask(
        getClient,
        ({ functions }) => functions.invoke<{ scanStatus?: string }>('complete-message-attachment-scan', { body }),
        refusals.scan,
        reply => passedScans.find(status => status === reply?.scanStatus),
      );
    },

    async createVerifiedAttachmentUrl(storagePath, { forceRefresh = false } = {}) {
      const path = storagePath.trim();
      if (!isSafeStoragePath(path)) return failure('VALIDATION_ERROR', 'Storage path is invalid.');
      const client = getClient();
      if (!client) return noBackend();
      // Has to happen before resolving, or the cache could hand back the very address that has
      // just failed.
      if (forceRefresh) addresses.invalidatePath(path);
      // Both the request and the lookup use the trimmed path; the untrimmed one could miss its
      // entry in the map.
      const url = (await resolveUrls(client, [path])).get(path);
      if (url) return { ok: true, data: url };
      return failure('ATTACHMENT_SCAN_FAILED', 'Attachment access could not be refreshed. Retry the media file.');
    },

    async listWithoutAddresses(messageIds) {
      const files = await readFiles(messageIds);
      if (!files.ok) return files;
      // Replaces the page before it, so only one page is remembered at a time. A failed read
      // leaves the old one in place.
      lastPage = files.data;
      // Not awaited, so the caller can lay out the page at once. The result is dropped here; what
      // counts is that the resolvers work with the shared cache before `listForMessages` asks.
      void findAddresses(messageIds, lastPage);
      return files;
    },

    async listForMessages(messageIds) {
      const known = lastPage.filter(({ messageId }) => messageId && messageIds.includes(messageId));
      // Each requested message needs at least one remembered file. A message without files looks
      // the same as one that was not read, so its page is queried again.
      const isWhole = messageIds.every(id => known.some(({ messageId }) => messageId === id));
      const files = isWhole ? { ok: true as const, data: known } : await readFiles(messageIds);
      if (!files.ok) return files;
      const { urls, small } = await findAddresses(messageIds, files.data);
      // Copies the files, so the remembered page stays without addresses. A file that got none
      // keeps what its row holds, usually null.
      const withUrl = files.data.map(file => ({
        ...file,
        publicUrl: urls.get(file.storagePath.trim()) ?? file.publicUrl,
        thumbnailUrl: small.get(file.storagePath) ?? file.thumbnailUrl,
      }));
      return { ok: true, data: withUrl };
    },
  };
}

export const attachmentService = kept('attachmentService', ({ use }) =>
  createAttachmentService({ ...serviceBackend, addresses: use(signedUrlCache) }),
);
