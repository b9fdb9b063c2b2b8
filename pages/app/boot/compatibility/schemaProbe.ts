/*
 * Asks the backend over HTTP whether its schema contract fits this client and turns the answer
 * into a verdict. The launch mode picks the target, a single POST fetches the reply, and a refused
 * key, a dead network or an unreadable body become outcomes for the evaluation as well. The
 * verdict then goes to the shared compatibility state, the telemetry and the data attributes of
 * the document element. A companion window skips the request and is set to compatible at once.
 */
import type { SchemaCompatLaunch } from '#contract/bridge.ts';
import { isPublicBackendKey } from '#contract/publicBackendKey.ts';
import { isCompanionWindow } from '#core/backend/pageRuntime.ts';
import {
  evaluateSchemaCompatibility,
  getClientSchemaContract,
  resolveSchemaProbeTarget,
  type SchemaCompatibilityEvaluation,
  type SchemaProbeOutcome,
  setSchemaCompatibilityResult,
} from '#core/backend/schemaCompatibility.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { dataSourceService } from '#core/config/dataSourceService.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';

/**
 * Milliseconds. The limit covers reading the body too, and running into it ends as 'network'.
 */
const patience = 2_500;
/**
 * Characters that reach the JSON parser. A longer reply is cut, which normally breaks its JSON, so
 * a status of 200 then ends as 'http-200-unparsed' without a body.
 */
const longestReply = 4_000;

/** What came of asking, and the word for it that the document carries. */
interface Answer {
  outcome: SchemaProbeOutcome;
  detail: string;
}

/** Only a packaged smoke test launches in another mode than "production". */
function getSchemaLaunchMode(): SchemaCompatLaunch {
  const launch = bridge()?.getSchemaCompatLaunch?.();
  if (!launch || launch.mode === 'production') return { mode: 'production' };
  const isComplete =
    launch.mode === 'local-smoke' && typeof launch.url === 'string' && typeof launch.anonKey === 'string';
  // A smoke launch that lacks its url or key isn't treated as production. It gets a mode of its
  // own, and ask passes no launch address on for it.
  return isComplete ? launch : { mode: 'local-smoke-unconfigured' };
}

/** Asks the backend whether it and this client understand each other. Until it answers, the client writes nothing. */
export async function runSchemaCompatibilityProbe(): Promise<SchemaCompatibilityEvaluation> {
  // Set before the first await, so that a retry replaces the old verdict while the request is
  // still running.
  setSchemaCompatibilityResult('CHECKING');
  mark({ schemaCompatibility: 'CHECKING', clientSchemaContract: String(getClientSchemaContract()) });
  const launch = getSchemaLaunchMode();
  const { outcome, detail } = await ask(launch);
  const evaluation = evaluateSchemaCompatibility(outcome);
  const { result, screen, serverSchemaContractVersion } = evaluation;
  setSchemaCompatibilityResult(result);
  runtimeTelemetry.recordSchemaCompatibility(result);
  // An undefined value removes its attribute: a retry that ends well clears the schemaScreen of
  // the failed one before it.
  mark({
    schemaCompatibility: result,
    schemaProbeMode: launch.mode,
    schemaProbeDetail: detail,
    serverSchemaContract: serverSchemaContractVersion?.toString(),
    schemaScreen: screen === 'NONE' ? undefined : screen,
  });
  return evaluation;
}

/**
 * The main window has asked before it lends its sign-in to a small one. So that one asks nothing, and nothing waits
 * there.
 */
export function askForThisWindow(): Promise<SchemaCompatibilityEvaluation> | undefined {
  if (!isCompanionWindow()) return runSchemaCompatibilityProbe();
  setSchemaCompatibilityResult('COMPATIBLE');
  return undefined;
}

async function ask(launch: SchemaCompatLaunch): Promise<Answer> {
  const { url, anonKey } = dataSourceService.getSupabaseConfig();
  const target = resolveSchemaProbeTarget({
    mode: launch.mode,
    ...(launch.mode === 'local-smoke' && { launchUrl: launch.url, launchAnonKey: launch.anonKey }),
    configuredUrl: url,
    configuredAnonKey: anonKey,
  });
  if (!target.ok) return { outcome: { unreachable: true }, detail: 'target' };
  // A key that fails this check is never sent. The caller sees the same status as if a server had
  // refused it.
  if (!isPublicBackendKey(target.anonKey)) return { outcome: { httpStatus: 401 }, detail: 'key-rejected' };
  try {
    const reply = await fetch(`${target.url}/rest/v1/rpc/get_public_schema_compatibility`, {
      method: 'POST',
      headers: {
        apikey: target.anonKey,
        authorization: `Bearer ${target.anonKey}`,
        'content-type': 'application/json',
        accept: 'application/json',
      },
      body: '{}',
      signal: AbortSignal.timeout(patience),
    });
    // The body is awaited inside the try, so a connection that breaks halfway counts as
    // unreachable too. An HTTP error status doesn't throw and goes through readReply.
    return readReply(reply.status, await reply.text());
  } catch {
    return { outcome: { unreachable: true }, detail: 'network' };
  }
}

function readReply(httpStatus: number, text: string): Answer {
  const detail = `http-${httpStatus}`;
  if (!text) return { outcome: { httpStatus }, detail: `${detail}-empty` };
  try {
    return { outcome: { httpStatus, body: JSON.parse(text.slice(0, longestReply)) }, detail };
  } catch {
    return { outcome: { httpStatus }, detail: `${detail}-unparsed` };
  }
}

/** Tests and support read these from the document element. */
function mark(marks: Record<string, string | undefined>): void {
  const { dataset } = document.documentElement;
  for (const [name, value] of Object.entries(marks)) {
    // Assigning undefined to a dataset entry would store the text "undefined".
    if (value === undefined) delete dataset[name];
    else dataset[name] = value;
  }
}
