import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleBackend, startSample } from '../testing/sampleClients.ts';
import { ada } from '../testing/sampleModule.ts';

let sample: SampleBackend;
const picturesOf = (person: 'ada' | 'ben' | 'visitor') => sample[person].storage.from('pictures');
const picture = new Blob(['PNG, really'], { type: 'image/png' });
const path = `${ada}/my cat.png`;

beforeAll(async () => {
  sample = await startSample();
  expect((await picturesOf('ada').upload(path, picture)).error).toBeNull();
});
afterAll(() => sample.stop());

test.each([
  ['a file that is there already', () => picturesOf('ada').upload(path, picture), 409],
  ['a folder of somebody else', () => picturesOf('ben').upload(`${ada}/x.png`, picture), 403],
  [
    'another kind of file',
    () => picturesOf('ada').upload(`${ada}/x.txt`, new Blob(['x'], { type: 'text/plain' })),
    415,
  ],
  [
    'too much',
    () => picturesOf('ada').upload(`${ada}/x.png`, new Blob([' '.repeat(2000)], { type: 'image/png' })),
    413,
  ],
  ['a visitor who wants to see it', () => picturesOf('visitor').createSignedUrl(path, 60), 404],
])('refuses %s', async (_, request, status) => {
  expect((await request()).error).toMatchObject({ status: 400, statusCode: String(status) });
});

test('serves files, and parts of them, to whoever holds a signed address', async () => {
  const { data } = await picturesOf('ben').createSignedUrls([path, 'none'], 60);
  expect(data?.map(({ signedUrl }) => Boolean(signedUrl))).toEqual([true, false]);
  const whole = await fetch(data![0]!.signedUrl!);
  expect([await whole.text(), whole.headers.get('content-type')]).toEqual(['PNG, really', 'image/png']);
  const part = await fetch(data![0]!.signedUrl!, { headers: { range: 'bytes=5-' } });
  expect([part.status, await part.text(), part.headers.get('content-range')]).toEqual([206, 'really', 'bytes 5-10/11']);
  expect((await fetch(data![0]!.signedUrl!.replace('my', 'your'))).status).toBe(400);
  expect((await fetch(`${sample.backend.address}/storage/v1/object/public/pictures/${path}`)).status).toBe(400);
});

test('takes one upload from the holder of a token, and removes files', async () => {
  const target = `${ada}/from a procedure.png`;
  const { data: token } = await sample.ben.rpc('allow_picture', { path: target });
  const upload = () => picturesOf('ben').uploadToSignedUrl(target, token, picture);
  expect((await upload()).data?.path).toBe(target);
  expect((await upload()).error).toMatchObject({ statusCode: '409' });
  expect((await picturesOf('ben').remove([target])).data).toEqual([]);
  expect((await picturesOf('ada').remove([target])).data).toHaveLength(1);
  expect((await picturesOf('ada').download(target)).error).toMatchObject({ statusCode: '404' });
});
