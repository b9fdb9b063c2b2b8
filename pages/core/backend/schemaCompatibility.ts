export type SchemaCompatibilityResult =
  'CHECKING' | 'COMPATIBLE' | 'SERVER_TOO_OLD' | 'CLIENT_TOO_OLD' | 'UNKNOWN' | 'UNREACHABLE';

export interface SchemaContract {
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

export declare function getClientSchemaContract(): number;
export declare function resolveSchemaProbeTarget(launch: SchemaProbeLaunch): SchemaProbeTarget;
export declare function parseSchemaContract(body: unknown): SchemaContract | null;
export declare function evaluateSchemaCompatibility(outcome: SchemaProbeOutcome): SchemaCompatibilityEvaluation;
export declare function isCoreProductAvailable(result: SchemaCompatibilityResult): boolean;

/** The client holds writes back while this says anything but "COMPATIBLE" or "UNREACHABLE". */
export declare function getSchemaCompatibilityResult(): SchemaCompatibilityResult;
export declare function setSchemaCompatibilityResult(result: SchemaCompatibilityResult): void;
