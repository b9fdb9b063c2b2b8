import { isRecord } from '../values/isRecord.ts';

export type SchemaCompatibilityResult =
  'CHECKING' | 'COMPATIBLE' | 'SERVER_TOO_OLD' | 'CLIENT_TOO_OLD' | 'UNKNOWN' | 'UNREACHABLE';

interface SchemaContract {
  schemaContractVersion: number;
  minimumSupportedClientContract: number;
  maximumSupportedClientContract: number;
}

export interface SchemaProbeOutcome {
  unreachable?: boolean;
  httpStatus?: number;
  /** The parsed reply. */
  body?: unknown;
}

export type SchemaScreen =
  'NONE' | 'SERVER_UPDATE_REQUIRED' | 'CLIENT_UPDATE_REQUIRED' | 'SCHEMA_COMPATIBILITY_UNKNOWN';

export type MutationPolicy =
  'ALLOW' | 'BLOCK_CORE_MUTATION' | 'BLOCK_CORE_APP' | 'OFFLINE_HANDLING' | 'BLOCK_SENSITIVE';

export interface SchemaCompatibilityEvaluation {
  result: Exclude<SchemaCompatibilityResult, 'CHECKING'>;
  clientSchemaContractVersion: number;
  serverSchemaContractVersion: number | null;
  contract: SchemaContract | null;
  health: 'HEALTHY' | 'INCOMPATIBLE' | 'UNKNOWN';
  screen: SchemaScreen;
  mutation: MutationPolicy;
  /** Whether the application may be shown. */
  coreProduct: boolean;
}

export interface SchemaProbeLaunch {
  mode: 'production' | 'local-smoke' | 'local-smoke-unconfigured';
  launchUrl?: string;
  launchAnonKey?: string;
  configuredUrl: string;
  configuredAnonKey: string;
}

export type SchemaProbeTarget =
  | { ok: true; url: string; anonKey: string }
  | {
      ok: false;
      unreachable: true;
      reason: 'NOT_CONFIGURED' | 'LOCAL_TARGET_MISSING' | 'LOCAL_TARGET_REJECTED';
    };

/** The contract that this client speaks. */
const clientSchemaContract = 1;
const highestContract = 1_000_000;

const outcomes = {
  COMPATIBLE: { health: 'HEALTHY', screen: 'NONE', mutation: 'ALLOW', coreProduct: true },
  SERVER_TOO_OLD: {
    health: 'INCOMPATIBLE',
    screen: 'SERVER_UPDATE_REQUIRED',
    mutation: 'BLOCK_CORE_MUTATION',
    coreProduct: false,
  },
  CLIENT_TOO_OLD: {
    health: 'INCOMPATIBLE',
    screen: 'CLIENT_UPDATE_REQUIRED',
    mutation: 'BLOCK_CORE_APP',
    coreProduct: false,
  },
  UNKNOWN: {
    health: 'UNKNOWN',
    screen: 'SCHEMA_COMPATIBILITY_UNKNOWN',
    mutation: 'BLOCK_SENSITIVE',
    coreProduct: false,
  },
  UNREACHABLE: { health: 'UNKNOWN', screen: 'NONE', mutation: 'OFFLINE_HANDLING', coreProduct: true },
} as const satisfies Record<SchemaCompatibilityEvaluation['result'], Partial<SchemaCompatibilityEvaluation>>;

let current: SchemaCompatibilityResult = 'CHECKING';

/** The client holds writes back while this says anything but "COMPATIBLE" or "UNREACHABLE". */
export const getSchemaCompatibilityResult = (): SchemaCompatibilityResult => current;
export function setSchemaCompatibilityResult(result: SchemaCompatibilityResult): void {
  current = result;
}

export const getClientSchemaContract = (): number => clientSchemaContract;

export const getMutationPolicy = (result: SchemaCompatibilityResult): MutationPolicy =>
  result === 'CHECKING' ? 'BLOCK_SENSITIVE' : outcomes[result].mutation;

export function evaluateSchemaCompatibility(outcome: SchemaProbeOutcome): SchemaCompatibilityEvaluation {
  const { unreachable, httpStatus, body } = outcome;
  const answered = !unreachable && (httpStatus === undefined || (httpStatus >= 200 && httpStatus < 300));
  const contract = answered ? parseSchemaContract(body) : null;
  const result = findResult(outcome, contract);
  return {
    result,
    clientSchemaContractVersion: clientSchemaContract,
    serverSchemaContractVersion: contract?.schemaContractVersion ?? null,
    contract,
    ...outcomes[result],
  };
}

function findResult(
  { unreachable, httpStatus }: SchemaProbeOutcome,
  contract: SchemaContract | null,
): SchemaCompatibilityEvaluation['result'] {
  if (unreachable) return 'UNREACHABLE';
  if (httpStatus === 404) return 'SERVER_TOO_OLD';
  return contract ? compareContracts(contract) : 'UNKNOWN';
}

function compareContracts({ minimumSupportedClientContract, maximumSupportedClientContract }: SchemaContract) {
  if (clientSchemaContract < minimumSupportedClientContract) return 'CLIENT_TOO_OLD';
  return clientSchemaContract > maximumSupportedClientContract ? 'SERVER_TOO_OLD' : 'COMPATIBLE';
}

/** Null for anything but one complete contract. A reply that tells of migrations comes from the wrong procedure. */
function parseSchemaContract(body: unknown): SchemaContract | null {
  const value = Array.isArray(body) && body.length === 1 ? body[0] : body;
  if (!isRecord(value)) return null;
  const listsMigrations = Array.isArray(value.migrations) || Array.isArray(value.schema_migrations);
  if (listsMigrations || [value.migration_filename, value.migrationFilename].some(name => typeof name === 'string')) {
    return null;
  }
  const read = (camelCase: string, snakeCase: string) => {
    const number = camelCase in value ? value[camelCase] : value[snakeCase];
    return Number.isInteger(number) && Number(number) >= 1 && Number(number) <= highestContract ? Number(number) : null;
  };
  const version = read('schemaContractVersion', 'schema_contract_version');
  const minimum = read('minimumSupportedClientContract', 'minimum_supported_client_contract');
  const maximum = read('maximumSupportedClientContract', 'maximum_supported_client_contract');
  if (version === null || minimum === null || maximum === null || minimum > maximum) return null;
  return {
    schemaContractVersion: version,
    minimumSupportedClientContract: minimum,
    maximumSupportedClientContract: maximum,
  };
}

/** Where the compatibility check goes. */
export function resolveSchemaProbeTarget(launch: SchemaProbeLaunch): SchemaProbeTarget {
  const { mode, launchUrl, launchAnonKey, configuredUrl, configuredAnonKey } = launch;
  const refuse = (reason: Extract<SchemaProbeTarget, { ok: false }>['reason']): SchemaProbeTarget => ({
    ok: false,
    unreachable: true,
    reason,
  });
  if (mode === 'local-smoke-unconfigured') return refuse('LOCAL_TARGET_MISSING');
  if (mode === 'local-smoke') {
    const url = bareOrigin(launchUrl);
    return url === 'http://127.0.0.1:55421' && launchAnonKey
      ? { ok: true, url, anonKey: launchAnonKey }
      : refuse('LOCAL_TARGET_REJECTED');
  }
  const url = bareOrigin(configuredUrl);
  const allowed = url && /^(https:|http:\/\/(127\.0\.0\.1|localhost)(:|$))/.test(url);
  return allowed && configuredAnonKey ? { ok: true, url, anonKey: configuredAnonKey } : refuse('NOT_CONFIGURED');
}

function bareOrigin(text = ''): string | null {
  const address = URL.parse(text);
  return address && !address.username && !address.password && !address.search && !address.hash ? address.origin : null;
}
