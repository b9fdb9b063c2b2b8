import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { attachments } from '#local/backend/modules/chat/attachments.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { createShell } from '#shell/start/createShell.ts';
import { explainRefusal } from '../history/explainRefusal.ts';
import { messageStore } from '../history/messageStore.ts';
import { resumeUnsentMessages } from './resumeUnsentMessages.ts';
import { removeUnsentMessage, retryMessage, sendMessage } from './sendMessage.ts';

const world = openSmallWorld({ signedIn: 'ben' });
const place = { communityId: small.community, channelId: small.general };
const png = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const picture = (name: string) => ({ file: new File([png], `${name}.png`, { type: 'image/png' }) });
let shell: Shell;

function openPage() {
  const userId = smallPeople.ben.id;
  for (const subject of [null, userId]) requestDiscipline.setSubject(subject);
  shell = createShell({ userId, features: [], report: vi.fn() });
  shell.start();
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels: [sampleChannel(small.general)] }];
  shell
    .use(communityStore)
    .addCommunity(sampleCommunity({ id: small.community, categories, members: [sampleMember(userId)] }));
}
beforeEach(() => {
  stubLocalStorage();
  vi.stubGlobal('location', { search: '' });
  openPage();
});
afterEach(() => {
  shell.stop();
  vi.unstubAllGlobals();
});

const list = () => shell.use(messageStore).of(small.general).getSnapshot().messages;
const states = () => list().map(({ body, localStatus }) => `${body}: ${localStatus}`);
const find = (body: string) => ({ ...place, id: list().find(message => message.body === body)!.id });
const storedBodies = () =>
  world
    .db(messages)
    .where()
    .map(({ body }) => body);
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

test('stands in the channel at once, and keeps its place before a text unless it takes long', async () => {
  // However busy this machine is, these two aren't long.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  sendMessage(shell, place, { body: 'Look', files: [picture('hill'), picture('lake')] });
  sendMessage(shell, place, { body: 'Lovely' });
  expect(states()).toEqual(['Look: sending', 'Lovely: sending']);
  expect(list()[0]!.attachments).toMatchObject([{ alt: 'hill.png', url: expect.stringMatching('^blob:') }, {}]);
  await expect.poll(states).toEqual(['Look: sent', 'Lovely: sent']);
  vi.useRealTimers();

  const goOn = world.trouble.hold('complete-message-attachment-scan');
  sendMessage(shell, place, { body: 'A film', files: [picture('film')] });
  sendMessage(shell, place, { body: 'Wait for it' });
  const [first, second] = states();
  await vi.waitFor(() => expect(states()).toEqual([first, second, 'Wait for it: sent', 'A film: uploading']));
  goOn();
  await vi.waitFor(() => expect(states().at(-1)).toBe('A film: sent'));
  expect(storedBodies().slice(-4)).toEqual(['Look', 'Lovely', 'Wait for it', 'A film']);

  await shell.use(messageStore).refreshChannel(place);
  await vi.waitFor(() => expect(list()[0]!.attachments![0]!.url).toContain('message-attachments'));
  expect(list()[0]!.attachments![0]!.thumbnailUrl).toMatch('blob:');
  const files = world.db(attachments).where();
  expect(files.map(({ file_name, status }) => [file_name, status])).toEqual(
    ['hill.png', 'lake.png', 'film.png'].map(name => [name, 'attached']),
  );
});

test('a file whose check failed is checked again, not uploaded again', async () => {
  const mend = world.trouble.refuse('complete-message-attachment-scan', 500);
  sendMessage(shell, place, { body: 'Again', files: [picture('hill')] });
  await vi.waitFor(() => expect(states()).toEqual(['Again: retryable_failed']));
  mend();
  const uploads = world.countRequests('create-message-attachment-upload');
  retryMessage(shell, find('Again'));
  await vi.waitFor(() => expect(states()).toEqual(['Again: sent']));
  expect(world.countRequests('create-message-attachment-upload')).toBe(uploads);
});

test.each(['upload/sign', 'complete-message-attachment-scan'])(
  'what is taken back during %s leaves nothing',
  async step => {
    const stored = await countStored();
    const goOn = world.trouble.hold(step);
    const requests = world.countRequests(step);
    sendMessage(shell, place, { body: 'Regretted', files: [picture('hill')] });
    await vi.waitFor(() => expect(states()).toEqual(['Regretted: uploading']));
    await vi.waitFor(() => expect(world.countRequests(step)).toBe(requests + 1));
    removeUnsentMessage(shell, find('Regretted'));
    goOn();
    expect(states()).toEqual([]);
    sendMessage(shell, place, { body: 'After', files: [picture('lake')] });
    await vi.waitFor(() => expect(states()).toEqual(['After: sent']));
    expect(storedBodies()).not.toContain('Regretted');
    await vi.waitFor(async () => expect(await countStored()).toBe(stored + 1));
  },
);

test('when the device has not kept a file, its message says so and keeps the text', async () => {
  const mend = world.trouble.drop('create-message-attachment-upload');
  sendMessage(shell, place, { body: 'My hill', files: [picture('hill')] });
  await vi.waitFor(() => expect(states()).toEqual(['My hill: queued_offline']));
  shell.stop();
  openPage();
  resumeUnsentMessages(shell);
  await vi.waitFor(() => expect(states()).toEqual(['My hill: failed']));
  mend();
});

test('a picture is there once, also when the browser repeats each step by itself', async () => {
  const mend = world.trouble.repeat('/');
  sendMessage(shell, place, { body: 'Twice', files: [picture('hill')] });
  await expect.poll(states).toContain('Twice: sent');
  mend();
  expect(storedBodies().filter(body => body === 'Twice')).toHaveLength(1);
  expect(list().find(({ body }) => body === 'Twice')).toMatchObject({ attachments: [{ alt: 'hill.png' }] });
});

test('a file that isn’t what its name says is refused for good, in words that tell why', async () => {
  const file = new File(['words'], 'hill.png', { type: 'image/png' });
  sendMessage(shell, place, { body: 'Not a hill', files: [{ file }] });
  await vi.waitFor(() => expect(states()).toContain('Not a hill: failed'));
  const refused = list().find(({ body }) => body === 'Not a hill')!;
  expect(explainRefusal(refused.sendAttempt!.lastErrorCode!).text).toBe('This file type isn’t supported.');
});
