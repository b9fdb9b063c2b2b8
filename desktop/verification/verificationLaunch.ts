import { realpathSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { app, type Session } from 'electron';
import { installReleaseE2eIsolation } from './networkIsolation.ts';
import { isFinalE2eProfile, profileAllowed } from './profileFolders.ts';
import { releaseE2eRendererArguments, startupRecoveryArgument } from './releaseE2eArguments.ts';
import { evaluateReleaseE2eLaunch, type ReleaseE2eDecision } from './releaseE2eLaunch.ts';
import { readSchemaCompatLaunch, schemaCompatRendererArguments } from './schemaCompatLaunch.ts';

const refused = 2;
const proxySwitch = '--proxy-server=';

/** To be asked before the application touches a folder. A review that a person does by hand may end here at once. */
export function decideVerification(userDataPath: string | undefined): ReleaseE2eDecision {
  const { env } = process;
  const decision = evaluateReleaseE2eLaunch({
    mode: env.ZUVAN_RELEASE_E2E_MODE,
    supabaseUrl: env.ZUVAN_E2E_SUPABASE_URL,
    anonKey: env.ZUVAN_E2E_SUPABASE_ANON_KEY,
    userDataPath,
    smokeMode: env.ZUVAN_RUNTIME_SMOKE,
    ownerReview: env.ZUVAN_OWNER_REVIEW,
    localSupabaseOnly: env.ZUVAN_LOCAL_SUPABASE_ONLY,
    isolatedLocalBuild: env.ZUVAN_ISOLATED_LOCAL_BUILD,
    isPackaged: app.isPackaged,
  });
  if (!decision.ownerReview) return decision;
  if (!decision.ok || !userDataPath || !isPlainFolder(userDataPath)) process.exit(refused);
  app.commandLine.appendSwitch('disable-background-networking');
  return decision;
}

/** A link anywhere in the path could lead to the data of the person who reviews. */
function isPlainFolder(folder: string): boolean {
  try {
    return realpathSync(folder).toLowerCase() === resolve(folder).toLowerCase();
  } catch {
    return false;
  }
}

interface Confinement {
  /** What the main page is told. */
  pageArguments: string[];
  /** The only server that the run may reach. */
  approvedOrigin?: string;
}

/** Confines an accepted run to its server. Answers null when the launch is refused. */
export async function confineVerification(decision: ReleaseE2eDecision, session: Session): Promise<Confinement | null> {
  const { env, argv } = process;
  const userDataPath = app.getPath('userData');
  if (!decision.ok) {
    reportRefusal(userDataPath, decision.code);
    app.exit(refused);
    return null;
  }
  if (decision.active) installReleaseE2eIsolation(session, decision.origin, decision.ownerReview);

  const schema = readSchemaCompatLaunch({
    argv,
    smokeMode: env.ZUVAN_RUNTIME_SMOKE,
    userDataPath,
    supabaseUrl: env.ZUVAN_LOCAL_SCHEMA_COMPAT_URL,
    anonKey: env.ZUVAN_LOCAL_SCHEMA_COMPAT_ANON,
  });
  const isSchemaRun = !decision.ownerReview && schema.mode === 'local-smoke';
  if (isSchemaRun) {
    installReleaseE2eIsolation(session, schema.origin);
    const proxy = argv.find(parameter => parameter.startsWith(proxySwitch))?.slice(proxySwitch.length);
    if (proxy) await session.setProxy({ proxyRules: proxy, proxyBypassRules: '<local>' });
  }
  const showsRecovery = env.ZUVAN_FINAL_E2E_STARTUP_RECOVERY === '1' && isFinalE2eProfile(userDataPath);
  const approvedOrigin = isSchemaRun ? schema.origin : decision.active ? decision.origin : undefined;
  return {
    ...(approvedOrigin !== undefined && { approvedOrigin }),
    pageArguments: [
      ...releaseE2eRendererArguments(decision, env),
      ...(isSchemaRun ? schemaCompatRendererArguments(schema, userDataPath) : []),
      ...(showsRecovery ? [startupRecoveryArgument] : []),
    ],
  };
}

/** Whoever started the run reads why it ended. Only its own folders are written to. */
function reportRefusal(userDataPath: string, code: string) {
  if (profileAllowed(userDataPath) !== null) return;
  const name = isFinalE2eProfile(userDataPath) ? 'pr124-e2e-report.json' : 'pr17-e2e-report.json';
  const manualUiVerification = 'MANUAL_UI_VERIFICATION_PENDING';
  const report = { ok: false, code, classification: 'PR17_E2E_REJECTED', manualUiVerification };
  try {
    writeFileSync(join(userDataPath, name), `${JSON.stringify(report)}\n`);
  } catch (error) {
    console.warn('The refusal could not be reported:', error);
  }
}
