import type { DesktopBridge } from '../contract/bridge.ts';
import {
  readReleaseE2eArguments,
  readReleaseE2eFixture,
  startupRecoveryArgument,
} from '../verification/releaseE2eArguments.ts';
import { readSchemaCompatLaunch, ZUVAN_SCHEMA_CONTRACT_VERSION } from '../verification/schemaCompatLaunch.ts';

type Readers = Pick<
  DesktopBridge,
  | 'getSchemaContractVersion'
  | 'getSchemaCompatLaunch'
  | 'getReleaseE2eEndpoint'
  | 'getReleaseE2eFixture'
  | 'getFinalE2eFlags'
>;

/** Tells the page which verification run the host has started it for. In a normal launch all of them say none. */
export const createVerificationReaders = (
  argv: readonly string[],
  env: Record<string, string | undefined>,
): Readers => ({
  getSchemaContractVersion: () => ZUVAN_SCHEMA_CONTRACT_VERSION,
  getSchemaCompatLaunch() {
    const launch = readSchemaCompatLaunch({
      argv,
      smokeMode: env.ZUVAN_RUNTIME_SMOKE,
      userDataPath: env.ZUVAN_USER_DATA_DIR,
      supabaseUrl: env.ZUVAN_LOCAL_SCHEMA_COMPAT_URL,
      anonKey: env.ZUVAN_LOCAL_SCHEMA_COMPAT_ANON,
    });
    return launch.mode === 'local-smoke'
      ? { mode: launch.mode, url: launch.url, anonKey: launch.anonKey }
      : { mode: launch.mode };
  },
  getReleaseE2eEndpoint: () => readReleaseE2eArguments(argv),
  getReleaseE2eFixture: () => readReleaseE2eFixture(argv),
  getFinalE2eFlags: () => ({
    startupRecovery: readReleaseE2eArguments(argv) !== null && argv.includes(startupRecoveryArgument),
  }),
});
