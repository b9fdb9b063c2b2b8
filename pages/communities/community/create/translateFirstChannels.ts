import type { UiLanguageCode } from '#contract/languages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { channelService } from '../../channels/channelService.ts';
import { communityStructureService } from '../../channels/communityStructureService.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getCommunityTemplate } from '../../rules/communityTemplates.ts';
import { sayFirstWord } from '../../rules/sayFirstWord.ts';

type Founded = Pick<WorkspaceCommunity, 'id' | 'categories'>;

/**
 * The backend gives the first channels English names, whatever language their founder speaks. What can't be renamed
 * keeps its own: the founder can still do it by hand.
 */
export async function translateFirstChannels(
  { id, categories }: Founded,
  templateId: string | undefined,
  language: UiLanguageCode,
): Promise<void> {
  const t = createTranslator('community', language);
  const template = getCommunityTemplate(templateId);
  const changes = template.categories.flatMap(({ name: category, channels }) => {
    const stored = categories.find(({ name }) => name === category);
    if (!stored) return [];
    return [
      communityStructureService.renameTextCategory(id, stored.id, sayFirstWord(category, t)),
      ...channels.flatMap(({ name, topic }) => {
        const channel = stored.channels.find(one => one.name === name);
        if (!channel) return [];
        const changes = { name: sayFirstWord(name, t), ...(topic && { topic: sayFirstWord(topic, t) }) };
        return [channelService.updateChannel({ channelId: channel.id, communityId: id, ...changes })];
      }),
    ];
  });
  await Promise.all(changes);
}
