import { expect, test } from 'vitest';
import { shareReadings } from './shareReadings.ts';

const own = { method: 'POST', body: '{"id":1}', headers: { Authorization: 'Bearer ada' } };

test('what is read at one moment goes out once, and anew for whoever asks later or as somebody else', async () => {
  const open: PromiseWithResolvers<Response>[] = [];
  const send = shareReadings(() => {
    open.push(Promise.withResolvers());
    return open.at(-1)!.promise;
  });
  const ask = (procedure: string, init: RequestInit = own) =>
    send(`https://backend.example/rest/v1/rpc/${procedure}`, init).then(reply => reply.text());

  const first = [ask('list_friends'), ask('list_friends')];
  expect(open).toHaveLength(1);
  const others = [
    ask('list_friends', { ...own, headers: { Authorization: 'Bearer ben' } }),
    ask('list_friends', { ...own, body: '{"id":2}' }),
    ask('list_friends', { ...own, signal: new AbortController().signal }),
    ask('create_channel'),
    ask('create_channel'),
  ];
  expect(open).toHaveLength(6);
  let later = first[0];
  await expect
    .poll(() => {
      later = ask('list_friends');
      return open.length;
    })
    .toBe(7);

  for (const [index, { resolve }] of open.entries()) resolve(new Response(`answer ${index}`));
  expect(await Promise.all([...first, later])).toEqual(['answer 0', 'answer 0', 'answer 6']);
  await Promise.all(others);
});
