import type { SupabaseClient } from '@supabase/supabase-js';
import { readOwnId } from '#core/backend/serviceBackend.ts';
import type { ProfileMediaKind } from './mediaRecord.ts';

/** For tests: gives somebody a picture as their window would. Answers the path of its file. */
export async function changeSamplePicture(
  client: SupabaseClient,
  kind: ProfileMediaKind,
  version = 1,
  picture = new Blob([kind, String(version)], { type: 'image/webp' }),
): Promise<string> {
  const target_path = `${kind}s/${await readOwnId(client)}/${kind}-${version}.webp`;
  const target_thumbnail_path = `thumbnails/${target_path}`;
  for (const path of [target_path, target_thumbnail_path]) {
    await client.storage.from('profile-media').upload(path, picture, { contentType: picture.type });
  }
  await client
    .rpc('commit_profile_media_v1', {
      target_kind: kind,
      target_path,
      target_thumbnail_path,
      target_content_hash: `${kind} ${version}`,
      expected_version: version - 1,
    })
    .throwOnError();
  return target_path;
}
