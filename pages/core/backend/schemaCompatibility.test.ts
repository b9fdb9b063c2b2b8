import { expect, test } from 'vitest';
import { evaluateSchemaCompatibility, resolveSchemaProbeTarget } from './schemaCompatibility.ts';

const contract = (minimum: unknown, maximum: unknown, rest = {}) => ({
  schema_contract_version: 3,
  minimum_supported_client_contract: minimum,
  maximum_supported_client_contract: maximum,
  ...rest,
});

test.each([
  [{ unreachable: true }, 'UNREACHABLE'],
  [{ httpStatus: 404 }, 'SERVER_TOO_OLD'],
  [{ httpStatus: 500, body: contract(1, 1) }, 'UNKNOWN'],
  [{ httpStatus: 200, body: [contract(1, 2)] }, 'COMPATIBLE'],
  [{ httpStatus: 200, body: contract(2, 2) }, 'CLIENT_TOO_OLD'],
  [{ httpStatus: 200, body: contract(1, 0) }, 'UNKNOWN'],
  [{ httpStatus: 200, body: contract(3, 2) }, 'UNKNOWN'],
  [{ httpStatus: 200, body: contract('1', 2) }, 'UNKNOWN'],
  [{ httpStatus: 200, body: contract(1, 2, { migrations: [] }) }, 'UNKNOWN'],
  [{ httpStatus: 200, body: contract(1, 2, { schemaContractVersion: null }) }, 'UNKNOWN'],
  [{ httpStatus: 200, body: [contract(1, 2), contract(1, 2)] }, 'UNKNOWN'],
])('%j is %s', (outcome, result) => {
  const evaluation = evaluateSchemaCompatibility(outcome);
  expect(evaluation.result).toBe(result);
  expect(evaluation.coreProduct).toBe(result === 'COMPATIBLE' || result === 'UNREACHABLE');
  expect(evaluation.serverSchemaContractVersion).toBe(evaluation.contract && 3);
});

const configured = { configuredUrl: 'https://backend.example/', configuredAnonKey: 'key' };

test.each([
  [{ mode: 'production', ...configured }, 'https://backend.example'],
  [{ mode: 'production', ...configured, configuredUrl: 'http://localhost:1' }, 'http://localhost:1'],
  [{ mode: 'production', ...configured, configuredUrl: 'http://localhost.example' }, 'NOT_CONFIGURED'],
  [{ mode: 'production', ...configured, configuredAnonKey: '' }, 'NOT_CONFIGURED'],
  [
    { mode: 'local-smoke', launchUrl: 'http://127.0.0.1:55421', launchAnonKey: 'k', ...configured },
    'http://127.0.0.1:55421',
  ],
  [
    { mode: 'local-smoke', launchUrl: 'http://localhost:55421', launchAnonKey: 'k', ...configured },
    'LOCAL_TARGET_REJECTED',
  ],
  [{ mode: 'local-smoke-unconfigured', ...configured }, 'LOCAL_TARGET_MISSING'],
] as const)('%j is checked at %s', (launch, expected) => {
  const target = resolveSchemaProbeTarget(launch);
  expect(target.ok ? target.url : target.reason).toBe(expected);
});
