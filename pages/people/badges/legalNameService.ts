import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { countCharacters } from '#core/values/countCharacters.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const longestName = 100;
const failed = failure('LEGAL_NAME_FAILED', 'A legal name could not be read or changed.');

/** The full name that the service has checked. Its owner decides whether those see it who see the profile. */
const createLegalNameService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** Empty where there is none to show. */
  read: (userId: string): Promise<ServiceResult<string>> =>
    ask(
      getClient,
      client => client.rpc('get_profile_legal_full_name_v1', { p_profile_id: userId }),
      failed,
      (name: unknown) => (typeof name === 'string' && name.trim() && countCharacters(name) <= longestName ? name : ''),
    ),

  /** "none" for people whose name nobody has checked. */
  readVisibility: (): Promise<ServiceResult<boolean | 'none'>> =>
    ask(
      getClient,
      client => client.rpc('get_my_legal_full_name_visibility_v1'),
      failed,
      (answer: unknown) => (answer === null ? 'none' : typeof answer === 'boolean' ? answer : undefined),
    ),

  async setVisibility(isShown: boolean): Promise<ServiceResult> {
    const answer = await ask(
      getClient,
      client => client.rpc('set_my_legal_full_name_visibility_v1', { p_visible: isShown }),
      failed,
      (stored: unknown) => stored === isShown || undefined,
    );
    globalThis.dispatchEvent?.(new CustomEvent('zuvan:profile-legal-name-visibility-changed'));
    return answer;
  },
});

export const legalNameService = createLegalNameService(serviceBackend);
