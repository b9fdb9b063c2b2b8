import { afterEach, expect, test, vi } from 'vitest';
import { uploadProgress } from '../uploadProgress.ts';
import { tellOfUploads } from './tellOfUploads.ts';

afterEach(() => void vi.unstubAllGlobals());

/** Has sent a half when something happens to it. */
class SlowRequest {
  upload: Partial<XMLHttpRequestEventTarget> = {};
  status = 200;
  statusText = '';
  responseText = '{"Id":"1"}';
  onload = () => {};
  onabort = () => {};
  open = vi.fn();
  setRequestHeader = vi.fn();
  getResponseHeader = () => 'application/json';
  abort = () => this.onabort();
  send(body: unknown) {
    this.upload.onprogress?.call(this as never, { loaded: 5, total: 10 } as ProgressEvent);
    if (body) this.onload();
  }
}

test('only whoever follows an upload hears how far it is, and the client gets its answer either way', async () => {
  vi.stubGlobal('XMLHttpRequest', SlowRequest);
  const usual = vi.fn<typeof fetch>(async () => new Response('usual'));
  const send = tellOfUploads(usual);
  const storage = 'https://backend.example/storage/v1/object';
  const address = `${storage}/podcast-audio/a.mp3`;
  const tell = vi.fn();
  const unfollow = uploadProgress.follow('podcast-audio', 'a.mp3', tell);
  const answer = await send(address, { method: 'POST', headers: { apikey: 'key' }, body: 'sound' });
  expect([tell.mock.calls, await answer.json()]).toEqual([[[0.5]], { Id: '1' }]);

  const leaving = new AbortController();
  const broken = send(`${storage}/upload/sign/podcast-audio/a.mp3?token=t`, { method: 'PUT', signal: leaving.signal });
  leaving.abort(new Error('left'));
  await expect(broken).rejects.toThrow('left');
  expect(tell).toHaveBeenCalledTimes(2);

  unfollow();
  expect(await (await send(address, { method: 'POST', body: 'sound' })).text()).toBe('usual');
});
