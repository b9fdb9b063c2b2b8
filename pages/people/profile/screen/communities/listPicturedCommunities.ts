import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type ProfileCommunityEntry, profileScreenService } from '../../profileScreenService.ts';

interface CommunityRow {
  readonly id: string;
  readonly description: string | null;
  readonly icon_url: string | null;
  readonly banner_url: string | null;
}

/** A community on somebody's profile, with the face that it has everywhere. */
interface PicturedCommunity extends ProfileCommunityEntry {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly icon: string;
  readonly bannerUrl?: string;
}

const readFailed = failure('PROFILE_READ_FAILED', 'The communities of a profile could not be read.');

/** Those that the viewer is in as well come first. */
export async function listPicturedCommunities(
  userId: string,
  known?: readonly ProfileCommunityEntry[],
): Promise<ServiceResult<readonly PicturedCommunity[]>> {
  const shown = known ? { ok: true as const, data: known } : await profileScreenService.listCommunities(userId);
  if (!shown.ok || !shown.data.length) return shown as ServiceResult<never[]>;
  const faces = await ask(
    serviceBackend.getClient,
    client =>
      readByIds<CommunityRow>(
        shown.data.map(({ community_id }) => community_id),
        slice => client.from('communities').select('id, description, icon_url, banner_url').in('id', slice),
      ),
    readFailed,
  );
  if (!faces.ok) return faces;
  const communities = shown.data.map(community => {
    const { community_id: id, community_name: name } = community;
    const { description, icon_url, banner_url } = faces.data.find(face => face.id === id) ?? {};
    const bannerUrl = banner_url ? { bannerUrl: banner_url } : {};
    return { ...community, id, name, description: description ?? '', icon: icon_url ?? '', ...bannerUrl };
  });
  return { ok: true, data: communities.toSorted((one, other) => Number(other.mutual) - Number(one.mutual)) };
}
