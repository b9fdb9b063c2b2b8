import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { profileScreenService } from '../../profileScreenService.ts';
import type { PicturedCommunity } from './listPicturedCommunities.ts';

interface CommunitiesDialogProps extends DialogProps {
  communities: readonly PicturedCommunity[];
  onChange(communityId: string, featured: boolean): void;
}

/** Which of one's communities others find on one's profile. */
export function CommunitiesDialog({ communities, onChange, onClose }: CommunitiesDialogProps) {
  const { t } = useTranslation('profile');
  const [shown, setShown] = useState(() => new Set(communities.filter(one => one.featured).map(({ id }) => id)));
  const choose = (id: string, featured: boolean) =>
    setShown(last => new Set(featured ? [...last, id] : [...last].filter(other => other !== id)));

  async function change(id: string, featured: boolean) {
    choose(id, featured);
    const answer = await profileScreenService.setCommunity(id, featured);
    if (answer.ok) return onChange(id, featured);
    choose(id, !featured);
    pushFailure(answer.error, 'communityRefusal');
  }
  return (
    <Dialog open title={t('page.manageCommunities')} description={t('page.showCommunities')} onClose={onClose}>
      {communities.map(({ id, name }) => (
        <Switch key={id} label={name} checked={shown.has(id)} onChange={featured => void change(id, featured)} />
      ))}
    </Dialog>
  );
}
