import { useChoices } from '#core/loading/useChoices.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { profileScreenService } from '../../profileScreenService.ts';

interface CommunitiesDialogProps extends DialogProps {
  onChange(communityId: string, featured: boolean): void;
}

/** Which of one's communities others find on one's profile. */
export function CommunitiesDialog({ onChange, onClose }: CommunitiesDialogProps) {
  const { t } = useTranslation('profile');
  const { userId } = useShell();
  const choices = useChoices<boolean>();
  const communities = useLoaded(userId, () => profileScreenService.listCommunities(userId));

  async function change(id: string, featured: boolean) {
    const answer = await profileScreenService.setCommunity(id, featured);
    if (!answer.ok) return pushFailure(answer.error, 'communityRefusal');
    communities.update(all => all.map(one => (one.community_id === id ? { ...one, featured } : one)));
    onChange(id, featured);
  }
  return (
    <Dialog open title={t('page.manageCommunities')} description={t('page.showCommunities')} onClose={onClose}>
      <WhenLoaded loaded={communities} topic="communityRefusal">
        {all =>
          all.map(({ community_id: id, community_name: name, featured }) => (
            <Switch
              key={id}
              label={name}
              checked={choices.show(id, featured)}
              onChange={next => void choices.choose(id, next, change(id, next))}
            />
          ))
        }
      </WhenLoaded>
    </Dialog>
  );
}
