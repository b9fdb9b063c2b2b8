import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { cast } from '../../setup/cast.ts';
import { Miniature } from './Miniature.tsx';
import { Said } from './Said.tsx';

export function FirstLaunchProductPreview() {
  const { t } = useTranslation('firstLaunch');
  return (
    <div className="account-first-launch-scene">
      <Miniature
        label={t('welcome.previewLabel')}
        title={t('welcome.previewTitle')}
        places={[
          { icon: 'usersThree', name: t('welcome.previewCommunities') },
          { icon: 'chatCircle', name: t('welcome.previewMessages'), isOpen: true },
        ]}
      >
        <b>{t('welcome.previewConversation')}</b>
        <Said by={cast.mira}>{t('welcome.previewMessage')}</Said>
        <Said>{t('welcome.previewReply')}</Said>
      </Miniature>
    </div>
  );
}
