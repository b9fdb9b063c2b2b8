import { useState } from 'react';
import { useChoices } from '#core/loading/useChoices.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { Anchor } from '#ui/layers/anchor.ts';
import { Menu } from '#ui/layers/Menu.tsx';
import { chosenAudiences } from './chosenAudiences.ts';
import { type Audience, PROFILE_CARD_AUDIENCES, type ProfileCardName, profileCardService } from './profileCards.ts';

const names = {
  everyone: 'audience.everyone',
  friends: 'connections.friends',
  followers: 'connections.followers',
  only_me: 'audience.onlyMe',
} as const;

/** Whom the owner shows a part of their profile to. */
export function AudienceChoice({ card, audience }: { card: ProfileCardName; audience: Audience }) {
  const { t } = useTranslation('profile');
  // What was written in a community stays with those who can read it there.
  const isOpenToAll = card !== 'timeline';
  const nameOf = (one: Audience) => t(one === 'everyone' && !isOpenToAll ? 'audience.readers' : names[one]);
  const [anchor, setAnchor] = useState<Anchor | null>(null);
  const stored = useShell().use(chosenAudiences);
  const choices = useChoices<Audience>();
  const chosen = choices.show(card, audience);

  async function change(next: Audience) {
    const answer = await profileCardService.setProfileCardAudience(card, next);
    if (answer.ok) stored.tell({ [card]: next });
    else pushFailure(answer.error);
  }
  return (
    <>
      <Button
        kind="quiet"
        size="s"
        icon={chosen === 'everyone' && isOpenToAll ? 'globe' : chosen === 'only_me' ? 'lock' : 'users'}
        aria-haspopup="menu"
        data-tooltip={t('audience.label')}
        onClick={event => setAnchor(event.currentTarget)}
      >
        {nameOf(chosen)}
      </Button>
      <Menu
        anchor={anchor}
        label={t('audience.label')}
        items={PROFILE_CARD_AUDIENCES.map(one => ({
          label: nameOf(one),
          checked: one === chosen,
          onSelect: () => choices.choose(card, one, change(one)),
        }))}
        onClose={() => setAnchor(null)}
      />
    </>
  );
}
