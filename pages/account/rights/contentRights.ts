import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export const contentRightScopes = [
  'CONTENT_OWNERSHIP_DECLARATION',
  'PLATFORM_DISPLAY_LICENSE',
  'PROMOTIONAL_USAGE',
  'ADVERTISING_USAGE',
  'AI_PROCESSING',
  'AI_TRAINING',
  'THIRD_PARTY_DISTRIBUTION',
  'CLIP_CREATION',
  'CROSS_PLATFORM_DISTRIBUTION',
] as const;
export type ContentRightScope = (typeof contentRightScopes)[number];

/** What stands on record. Nothing there never counts as a permission. */
export type ContentRights = Readonly<Partial<Record<ContentRightScope, 'GRANTED' | 'REVOKED'>>>;

/** Of the text that people agree to. */
export const contentRightsPolicyVersion = 'phase1-product-default-v1';

const readFailed = failure('CONTENT_RIGHTS_READ_FAILED', 'Safety status is unavailable.');
const changeFailed = failure('CONTENT_RIGHTS_CHANGE_FAILED', 'Consent update was not recorded.');
const { getClient } = serviceBackend;

/** Names the permission at most: what people publish and who they are stays out of the log. */
const note = (name: string, record: { event: string; status: string; identifiers?: { scope: ContentRightScope } }) =>
  loggingService.logInfo(name, { correlationId: null, identifiers: {}, ...record }, 'consent');

function readRights(status: unknown): ContentRights | undefined {
  if (!isRecord(status)) return undefined;
  const consents = Array.isArray(status.consents) ? status.consents.filter(isRecord) : [];
  const known = contentRightScopes.flatMap(scope => {
    const first = consents.find(consent => consent.scope === scope)?.status;
    return first === 'GRANTED' || first === 'REVOKED' ? [[scope, first]] : [];
  });
  return Object.fromEntries(known);
}

/** How the service may use what the person publishes. */
export const contentRights = {
  async readSafetyStatus(): Promise<ServiceResult<ContentRights>> {
    const answer = await ask(getClient, client => client.rpc('get_my_phase1_safety_status'), readFailed, readRights);
    if (!answer.ok) note('phase1.safety.status', { event: 'policy denial', status: 'unavailable' });
    return answer;
  },
  async changeContentRight(scope: ContentRightScope, isGranted: boolean): Promise<ServiceResult> {
    const answer = await ask(
      getClient,
      client =>
        isGranted
          ? client.rpc('grant_my_content_right', {
              target_scope: scope,
              target_policy_version: contentRightsPolicyVersion,
            })
          : client.rpc('revoke_my_content_right', { target_scope: scope }),
      changeFailed,
    );
    note(isGranted ? 'phase1.consent.grant' : 'phase1.consent.revoke', {
      event: isGranted ? 'content consent grant' : 'content consent revocation',
      status: answer.ok ? 'recorded' : 'failed',
      identifiers: { scope },
    });
    return answer;
  },
};
