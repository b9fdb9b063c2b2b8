import { readAccessToken } from '#core/backend/readAccessToken.ts';
import { noBackend, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import { communitySlugs } from '#core/identifiers/communitySlugs.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { isControlledCommunityImageUrl } from '../../branding/controlledImageUrl.ts';
import { type CommunityRecord, mapCommunityRow } from '../../records/communityRecord.ts';
import { defaultAccentColor } from '../../rules/defaultAccentColor.ts';
import type { CreateCommunityInput } from '../communityDetails.ts';
import { mapCommunityCreateError } from './creationError.ts';
import { normalizeCommunityName, validateCommunityCreate } from './validateCommunity.ts';

/** Never raises. A repeated request with the same id and details answers the community that the first one made. */
export async function storeCommunity(
  backend: ServiceBackend,
  input: CreateCommunityInput,
): Promise<ServiceResult<CommunityRecord>> {
  const fault = validateCommunityCreate(input, address => isControlledCommunityImageUrl(backend, address));
  if (fault) return failure('VALIDATION_ERROR', fault);
  const request = describeRequest(input);
  const client = backend.getClient();
  if (!client) return noBackend();
  try {
    const token = await readAccessToken(client, input.expectedUserId);
    if (!token) return mapCommunityCreateError({ code: 'AUTH_REQUIRED' }, 'COMMUNITY_CREATE_FAILED');
    const create = (templateId: string) =>
      client
        .rpc('create_addressed_community_v1', { ...request, community_template_id: templateId })
        .setHeader('Authorization', `Bearer ${token}`);
    let templateId = request.community_template_id;
    let reply = await create(templateId);
    if (templateId !== plainTemplate && reply.error?.message.includes('TEMPLATE')) {
      // Only the plain template is known to every backend.
      templateId = plainTemplate;
      reply = await create(templateId);
    }
    const { data, error } = reply;
    if (error || !data?.ok || !data.community) return mapCommunityCreateError(error, 'COMMUNITY_TEMPLATE_FAILED');
    const publicSlug: string | null = data.slug || null;
    communitySlugs.remember(data.community.id, publicSlug);
    return { ok: true, data: { ...mapCommunityRow(data.community), templateId, publicSlug } };
  } catch (error) {
    return mapCommunityCreateError(error, 'COMMUNITY_CREATE_FAILED');
  }
}

const plainTemplate = 'custom';

function describeRequest(input: CreateCommunityInput) {
  const { kind = 'text', visibility = 'public', publicReadEnabled = true } = input;
  return {
    target_kind: kind,
    target_creation_request_id: input.creationRequestId?.trim() ?? crypto.randomUUID(),
    community_name: normalizeCommunityName(input.name),
    community_description: input.description?.trim() || null,
    community_icon_url: input.iconUrl?.trim() || null,
    community_accent_color: input.accentColor ?? defaultAccentColor,
    community_visibility: visibility,
    community_public_read_enabled: visibility === 'public' && publicReadEnabled,
    community_template_id: (kind === 'text' && input.templateId) || plainTemplate,
    requested_slug: input.requestedSlug?.trim() || null,
  };
}
