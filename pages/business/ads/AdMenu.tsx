/*
 * Offers the menu of a placed ad: why it is seen, hiding it and reporting it. The reason is only
 * looked up and shown, while the other two are recorded by the backend before the ad goes.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { placedAdService } from './placedAdService.ts';
import type { PlacedAdProps } from './usePlacedAd.ts';

/** Why somebody sees an ad, and how they get rid of it. */
export function AdMenu({ ad: { deliveryId, whyThisAd }, onGone }: PlacedAdProps) {
  const { t } = useTranslation('monetization');
  async function leave(kind: 'HIDE' | 'REPORT') {
    const answer = await placedAdService.tell(deliveryId, kind);
    if (!answer.ok) return pushFailure(answer.error);
    // The ad is taken away only once the backend has recorded the choice. If that fails, the
    // person is told and the ad stays.
    onGone();
    pushToast(t(kind === 'HIDE' ? 'ads.hidden' : 'ads.reportThanks'), 'success');
  }
  return (
    <MenuButton
      icon="more"
      label={t('ads.options')}
      items={[
        { icon: 'info', label: t('ads.why'), onSelect: () => pushToast(t(`ads.reason.${whyThisAd}`)) },
        { icon: 'eyeOff', label: t('ads.hide'), onSelect: () => leave('HIDE') },
        { icon: 'flag', label: t('ads.report'), onSelect: () => leave('REPORT') },
      ]}
    />
  );
}
