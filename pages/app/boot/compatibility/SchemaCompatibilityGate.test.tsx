import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getMutationPolicy, getSchemaCompatibilityResult } from '#core/backend/schemaCompatibility.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { SchemaCompatibilityGate } from './SchemaCompatibilityGate.tsx';
import { askForThisWindow, runSchemaCompatibilityProbe } from './schemaProbe.ts';

const answer = vi.fn<() => Promise<Response>>();
const contract = (minimum: number, maximum: number) =>
  Response.json({
    schema_contract_version: maximum,
    minimum_supported_client_contract: minimum,
    maximum_supported_client_contract: maximum,
  });

beforeEach(() => {
  vi.stubGlobal('fetch', (address: string) =>
    String(address).endsWith('get_public_schema_compatibility') ? answer() : Promise.reject(new Error('offline')),
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
});

const open = async () =>
  render(
    <I18nProvider locale="en">
      <SchemaCompatibilityGate first={await runSchemaCompatibilityProbe()} safeModeActive={true}>
        <h1>The application</h1>
      </SchemaCompatibilityGate>
    </I18nProvider>,
  );

const { dataset } = document.documentElement;

test.each<[outcome: string, answer: () => Promise<Response>, heading: string, detail: string]>([
  ['a matching contract', async () => contract(1, 2), 'The application', 'http-200'],
  ['no connection', () => Promise.reject(new TypeError('Failed to fetch')), 'The application', 'network'],
  ['a newer server', async () => contract(2, 3), 'Update required', 'http-200'],
  ['an older server', async () => Response.json({}, { status: 404 }), 'Corvela is temporarily unavailable', 'http-404'],
  [
    'a broken server',
    async () => new Response('', { status: 500 }),
    'Corvela cannot confirm this service',
    'http-500-empty',
  ],
  ['a stranger', async () => new Response('<html>'), 'Corvela cannot confirm this service', 'http-200-unparsed'],
])('shows after %s what may be shown', async (_, reply, heading, detail) => {
  answer.mockImplementation(reply);
  await open();
  await screen.findByRole('heading', { name: heading });
  expect(dataset.schemaProbeDetail).toBe(detail);
  expect(dataset.schemaCompatibility).toBe(getSchemaCompatibilityResult());
});

test('asks again when told to, and opens once the server is mended', async () => {
  const tellState = async () => ({ ok: true, state: { status: 'idle', enabled: false, progress: null } });
  const updates = { getState: tellState, check: tellState, setPaused: tellState, onStateChange: () => () => {} };
  vi.stubGlobal('zuvanDesktop', { updates });
  answer.mockResolvedValueOnce(contract(2, 3));
  await open();
  await screen.findByText('Automatic updates are not configured on this installation.');
  expect(dataset.schemaScreen).toBe('CLIENT_UPDATE_REQUIRED');
  answer.mockResolvedValueOnce(contract(1, 3));
  fireEvent.click(screen.getByRole('button', { name: 'Check again' }));
  expect(screen.getByText('Loading…')).toBeTruthy();
  await screen.findByText('The application');
  expect(dataset).toMatchObject({ schemaCompatibility: 'COMPATIBLE', serverSchemaContract: '3' });
  expect(dataset.schemaScreen).toBeUndefined();
});

test('a small window may ask the backend from its first moment, also on a slow line', () => {
  answer.mockReturnValue(new Promise(() => {}));
  history.replaceState(null, '', '?zuvanWindow=companion&type=home');
  void askForThisWindow();
  expect(getMutationPolicy(getSchemaCompatibilityResult())).toBe('ALLOW');
});
