import { expect, test } from 'vitest';
import { parseEdgeApiRequest } from './edgeApiRequest.ts';

const id = '00000000-0000-4000-8000-00000000000A';
const clip = `clip-playback?id=${id}&kind`;
const token = { authorization: 'Bearer a.b-c.d_e' };
const bytes = (count: number) => Buffer.alloc(count).toString('base64');

const request = (path: string, change: object = {}) => ({
  path: `/functions/v1/${path}`,
  method: 'POST',
  headers: {},
  ...change,
});
const get = { method: 'GET' };

test.each<[string, object?]>([
  ['health/ready'],
  ['steam-auth?action=%C3%BC', get],
  ['accept-invite', { bodyBase64: bytes(65_536) }],
  ['age-assurance', { bodyBase64: bytes(66_000) }],
  ['live-dub-voice?action=state', { bodyBase64: bytes(2_097_152) }],
  [`${clip}=clip`, { ...get, headers: token }],
  [`${clip}=replay&sourceClip=${id}`, { ...get, headers: token }],
  ['accept-invite', { headers: { Authorization: 'a'.repeat(16_392), APIKey: 'ü' } }],
])('takes %s', (path, change) => {
  expect(parseEdgeApiRequest(request(path, change))).toMatchObject({ path: `/functions/v1/${path}` });
});

test.each<[string, string, object?]>([
  ['INVALID_REQUEST', 'health', { body: '' }],
  ['METHOD_NOT_ALLOWED', 'health', { method: 'get' }],
  ['METHOD_NOT_ALLOWED', `${clip}=clip`],
  ['METHOD_NOT_ALLOWED', 'registration-gateway', get],
  ['PATH_NOT_ALLOWED', 'registration-gateway?'],
  ['PATH_NOT_ALLOWED', 'client-config/ready'],
  ['PATH_NOT_ALLOWED', 'constructor'],
  ['PATH_NOT_ALLOWED', 'health/'],
  ['PATH_NOT_ALLOWED', '../v1/health'],
  ['PATH_NOT_ALLOWED', 'health?a=\u2028'],
  ['PATH_NOT_ALLOWED', 'health?a=%C'],
  ['PATH_NOT_ALLOWED', `health?${'ü'.repeat(1024)}`],
  ['PATH_NOT_ALLOWED', 'live-dub-voice?action=state', get],
  ['PATH_NOT_ALLOWED', 'live-dub-voice?action=state&a=b'],
  ['PATH_NOT_ALLOWED', `${clip}=clip&sourceClip=${id}`, get],
  ['PATH_NOT_ALLOWED', `${clip}=clip&id=${id}`, get],
  ['HEADERS_NOT_ALLOWED', `${clip}=clip`, get],
  ['HEADERS_NOT_ALLOWED', 'health', { headers: undefined }],
  ['HEADERS_NOT_ALLOWED', 'health', { headers: { accept: '', Accept: '' } }],
  ['HEADERS_NOT_ALLOWED', 'health', { headers: { cookie: 'a' } }],
  ['HEADERS_NOT_ALLOWED', 'health', { headers: { accept: 'a\nb' } }],
  ['HEADERS_NOT_ALLOWED', 'health', { headers: { accept: '\u0100' } }],
  ['HEADERS_NOT_ALLOWED', 'health', { headers: { authorization: 'a'.repeat(16_393) } }],
  ['HEADERS_NOT_ALLOWED', 'analytics-ingest', { headers: token }],
  ['BODY_TOO_LARGE', 'accept-invite', { bodyBase64: bytes(65_537) }],
  ['BODY_TOO_LARGE', 'session-reauthentication', { headers: token, bodyBase64: bytes(2049) }],
  ['INVALID_REQUEST', 'accept-invite', { bodyBase64: 'YQ=' }],
  ['INVALID_REQUEST', 'accept-invite', { bodyBase64: 'YR==' }],
  ['INVALID_REQUEST', 'accept-invite', { bodyBase64: null }],
  ['INVALID_REQUEST', 'health', { ...get, bodyBase64: 'YQ==' }],
])('%s: %s', (code, path, change) => {
  expect(() => parseEdgeApiRequest(request(path, change))).toThrow(code);
});
