import type { Services } from '../../core/module.ts';
import { community_emojis } from '../../modules/chat/emoji.ts';
import { idOf } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { paintAll } from './paint.ts';

/** By the names of their pictures, which can't have underscores. */
const names = { teamWave: 'team_wave', zuvanSpark: 'zuvan_spark' };

/** What the people of the workshop have drawn to write with. */
export async function addCommunityEmojis({ db, storage }: Services): Promise<void> {
  const community_id = steadyId('community repairCafe');
  const pictures = await paintAll('communityEmojis', 96, 96);
  for (const [picture, name] of Object.entries(names)) {
    const { content } = pictures.get(picture)!;
    const id = steadyId(`community emoji ${name}`);
    const path = `communities/${community_id}/emojis/${id}.webp`;
    storage.put('community-emojis', path, content, 'image/webp');
    db(community_emojis).insert({
      id,
      community_id,
      name,
      created_by: idOf('deniz'),
      image_url: path,
      storage_path: path,
    });
  }
}
