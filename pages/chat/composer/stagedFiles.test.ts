import { expect, test, vi } from 'vitest';
import { createShell } from '#shell/start/createShell.ts';
import { attachments } from '../../../local/backend/modules/chat/attachments.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import type { WorkspaceAttachment } from '../history/workspaceMessage.ts';
import { channelFiles } from './channelFiles.ts';
import { createStagedFiles } from './stagedFiles.ts';
import { uploadToChannel } from './uploading/uploadToChannel.ts';

const world = openSmallWorld({ signedIn: 'ben' });

const png = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const picture = (name: string) => new File([png], `${name}.png`, { type: 'image/png' });

function open() {
  const place = { communityId: small.community, channelId: small.general, userId: smallPeople.ben.id };
  const shell = createShell({ userId: smallPeople.ben.id, features: [], report: vi.fn() });
  const files = shell.use(channelFiles);
  const staged = createStagedFiles<WorkspaceAttachment>({
    upload: uploadToChannel(place, files),
    removeStored: stored => files.remove(place, stored),
    describeFailure: () => ({ error: 'It failed.' }),
  });
  const states = () => staged.getSnapshot().map(({ name, status, error }) => [name, status, ...(error ? [error] : [])]);
  return { ...staged, states, firstId: () => staged.getSnapshot()[0]!.id };
}
/** How many of the files that were ever described still lie in storage. */
async function countStored() {
  const bucket = world.ben.storage.from('message-attachments');
  const paths = world
    .db(attachments)
    .where()
    .map(row => row.storage_path);
  const found = await Promise.all(paths.map(path => bucket.download(path)));
  return found.filter(({ error }) => !error).length;
}

test('takes four files that can be sent, and hands them on in their order', async () => {
  const staged = open();
  const notes = new File(['text'], 'notes.txt', { type: 'text/plain' });
  const refused = staged.add([picture('a'), notes, ...['b', 'c', 'd', 'e'].map(picture)]);
  expect(refused.map(({ file, code }) => [file.name, code])).toEqual([['notes.txt', 'UNSUPPORTED_MIME_TYPE']]);
  const take = vi.fn(() => true);
  expect(await staged.deliver(take)).toBe(true);
  expect(take).toHaveBeenCalledExactlyOnceWith(
    ['a', 'b', 'c', 'd'].map(name => expect.objectContaining({ alt: `${name}.png`, scanStatus: 'clean' })),
  );
  staged.clear();
  expect([staged.states(), await countStored()]).toEqual([[], 4]);
});

test('a file whose check failed is checked again, not uploaded again', async () => {
  const staged = open();
  staged.add([picture('a')]);
  const mend = world.trouble.refuse('complete-message-attachment-scan', 500);
  const take = vi.fn(() => true);
  expect(await staged.deliver(take)).toBe(false);
  expect(staged.states()).toEqual([['a.png', 'failed', 'It failed.']]);
  mend();
  const uploads = world.countRequests('create-message-attachment-upload');
  expect(await staged.retry(staged.firstId())).toBe(true);
  expect(world.countRequests('create-message-attachment-upload')).toBe(uploads);
  expect(staged.states()).toEqual([['a.png', 'uploaded']]);
  expect(take).not.toHaveBeenCalled();
});

test('what a message does not take stays with the writer, and leaves storage with them', async () => {
  const staged = open();
  const stored = await countStored();
  staged.add([picture('a'), picture('b')]);
  expect(await staged.deliver(() => false)).toBe(false);
  expect(staged.states()).toEqual([
    ['a.png', 'uploaded'],
    ['b.png', 'uploaded'],
  ]);
  expect(await countStored()).toBe(stored + 2);
  staged.remove(staged.firstId());
  staged.clear();
  await vi.waitFor(async () => expect(await countStored()).toBe(stored));
});

test.each(['cancel', 'clear'] as const)('%s ends an upload that is under way', async end => {
  const staged = open();
  const stored = await countStored();
  staged.add([picture('a')]);
  const mend = world.trouble.delay('complete-message-attachment-scan', 50);
  const take = vi.fn(() => true);
  const delivery = staged.deliver(take);
  await vi.waitFor(async () => expect(await countStored()).toBe(stored + 1));
  staged[end](staged.firstId());
  expect(await delivery).toBe(false);
  mend();
  expect(staged.states()).toEqual(end === 'cancel' ? [['a.png', 'canceled']] : []);
  await vi.waitFor(async () => expect(await countStored()).toBe(stored));
  expect(take).not.toHaveBeenCalled();
});
