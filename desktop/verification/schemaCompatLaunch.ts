import { evaluateReleaseE2eTarget, type LoopbackTarget, localOrigin } from './loopbackTarget.ts';
import { isDesktopSmokeProfile } from './profileFolders.ts';

/** The version of the backend's schema that this build was made for. */
export const ZUVAN_SCHEMA_CONTRACT_VERSION = 1;

const smokeMarker = 'qa71-harness-probe';

/** A launch as the host or a page sees it. What the environment lacks is read from the command line. */
export interface SchemaCompatLaunchInput {
  argv: readonly string[];
  smokeMode?: string | undefined;
  userDataPath?: string | undefined;
  supabaseUrl?: string | undefined;
  anonKey?: string | undefined;
}

export type SchemaCompatLaunchDecision =
  { mode: 'production' | 'local-smoke-unconfigured' } | ({ mode: 'local-smoke' } & LoopbackTarget);

/** Decides whether this is the packaged smoke run, whose page tests its schema against the local backend. */
export function readSchemaCompatLaunch(launch: SchemaCompatLaunchInput): SchemaCompatLaunchDecision {
  const argument = (name: string) => argumentValue(launch.argv, name);
  if (launch.smokeMode?.trim() !== '1' && argument('pr16-smoke-token') !== smokeMarker) return { mode: 'production' };
  const target = evaluateReleaseE2eTarget(
    launch.supabaseUrl || argument('zuvan-schema-compat-url'),
    launch.anonKey || argument('zuvan-schema-compat-anon'),
  );
  const isSmokeProfile = isDesktopSmokeProfile(launch.userDataPath || argument('user-data-dir'));
  if (!isSmokeProfile || !target.ok || target.url !== localOrigin) return { mode: 'local-smoke-unconfigured' };
  const { url, origin, anonKey } = target;
  return { mode: 'local-smoke', url, origin, anonKey };
}

/** Brings the page to the host's decision even where its environment lacks the variables. */
export const schemaCompatRendererArguments = (target: LoopbackTarget, userDataPath: string): string[] => [
  `--pr16-smoke-token=${smokeMarker}`,
  `--user-data-dir=${userDataPath}`,
  `--zuvan-schema-compat-url=${target.url}`,
  `--zuvan-schema-compat-anon=${target.anonKey}`,
];

function argumentValue(argv: readonly string[], name: string): string {
  const start = `--${name}=`;
  return argv.find(argument => argument.startsWith(start))?.slice(start.length) ?? '';
}
