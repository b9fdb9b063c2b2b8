import { expect, test, vi } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { fileService } from '../files/fileService.ts';
import { createMessageDraftService } from './messageDraftService.ts';

const ben = { directConversationId: 'ben' };
const rules = { ...fileService, validate: () => ({ ok: true }) as const };

test('what was spoken waits for the next window, for one alone, and nowhere else', async () => {
  const kept = new Map<string, Response>();
  const cache = {
    put: async (address: string, answer: Response) => void kept.set(address, answer),
    match: async (address: string) => kept.get(address)?.clone(),
    delete: async (address: string) => kept.delete(address),
  };
  vi.stubGlobal('caches', { open: async () => cache });
  const device = createDeviceStorage();
  function open(userId = 'ada', place = ben) {
    const drafts = createMessageDraftService(userId, device);
    const close = drafts.start();
    const files = drafts.filesOf(place, rules);
    return { files, close, names: () => files.getSnapshot().map(({ name }) => name) };
  }
  const first = open();
  first.files.add([new File(['hill'], 'hill.png')]);
  first.files.add([new File(['words'], 'words.webm')], true);
  const [second, third] = [open(), open()];
  const others = [open('ada', { directConversationId: 'cem' }), open('cem')];
  await vi.waitFor(() => expect(kept.size).toBe(1));
  expect([...second.names(), ...third.names()]).toEqual([]);

  first.close();
  await vi.waitFor(() => expect(second.names()).toEqual(['words.webm']));
  expect(await second.files.getSnapshot()[0]!.file.text()).toBe('words');
  second.files.remove(second.files.getSnapshot()[0]!.id);
  await vi.waitFor(() => expect(kept.size).toBe(0));
  second.close();
  const last = open();
  // Whoever asks later gets theirs later.
  await navigator.locks.query();
  expect([last, third, ...others].flatMap(({ names }) => names())).toEqual([]);
  expect(device.keys()).toEqual([]);
});
