import { resolve } from 'node:path';

export const ZUVAN_LOGIN_STARTUP_FLAG = '--zuvan-login-startup';

type Environment = Record<string, string | undefined>;

/** The folder for the person's data that a launch asks for. The environment wins over the command line. */
export function resolveUserDataPathOverride(parameters: string[], environment: Environment): string | undefined {
  const prefix = '--user-data-dir=';
  const given = parameters.find(parameter => parameter.startsWith(prefix))?.slice(prefix.length);
  const folder = environment.ZUVAN_USER_DATA_DIR?.trim() || given?.trim();
  return folder ? resolve(folder) : undefined;
}

/** Tests run beside a person's own application, each under an id of its own. */
export function resolveIsolatedE2EInstanceId({ ZUVAN_E2E_INSTANCE_ID }: Environment): string | undefined {
  const id = ZUVAN_E2E_INSTANCE_ID?.trim().toLowerCase();
  return id && /^[a-z\d][a-z\d-]{7,63}$/.test(id) ? id : undefined;
}
