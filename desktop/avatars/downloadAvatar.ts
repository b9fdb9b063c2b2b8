import type { Readable } from 'node:stream';
import { type IncomingMessage, net } from 'electron';
import { isApprovedAvatarUrl } from './approvedAvatarUrl.ts';
import { avatarTypes } from './avatarTypes.ts';

const timeLimit = 4000;
const sizeLimit = 5 * 1024 * 1024;

/** Fails with a code for the log. */
export async function downloadAvatar(url: string): Promise<Buffer> {
  if (!isApprovedAvatarUrl(url)) throw new Error('AVATAR_URL_NOT_APPROVED');
  const request = net.request({ url, redirect: 'manual', headers: { accept: avatarTypes.join() } });
  const answer = Promise.withResolvers<IncomingMessage>();
  request.on('response', answer.resolve);
  request.on('error', answer.reject);
  request.on('abort', () => answer.reject(new Error('AVATAR_DOWNLOAD_FAILED')));
  request.on('redirect', (_status, _method, next) => {
    if (isApprovedAvatarUrl(next)) request.followRedirect();
    else answer.reject(new Error('AVATAR_REDIRECT_NOT_APPROVED'));
  });
  const impatience = setTimeout(() => request.abort(), timeLimit);
  try {
    request.end();
    return await readAvatar(await answer.promise);
  } finally {
    clearTimeout(impatience);
    request.abort();
  }
}

async function readAvatar(response: IncomingMessage): Promise<Buffer> {
  const { statusCode, headers } = response;
  if (statusCode < 200 || statusCode > 299) throw new Error('AVATAR_DOWNLOAD_FAILED');
  const type = String(headers['content-type']).split(';')[0]?.trim().toLowerCase() ?? '';
  if (!avatarTypes.includes(type)) throw new Error('AVATAR_MIME_REJECTED');
  if (Number(headers['content-length']) > sizeLimit) throw new Error('AVATAR_TOO_LARGE');
  const chunks: Buffer[] = [];
  let size = 0;
  // It is a stream, though its type doesn't say so.
  for await (const chunk of response as unknown as Readable) {
    size += chunk.length;
    if (size > sizeLimit) throw new Error('AVATAR_TOO_LARGE');
    chunks.push(chunk);
  }
  if (!size) throw new Error('AVATAR_BODY_EMPTY');
  return Buffer.concat(chunks);
}
