import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { earningsService } from '../earningsService.ts';
import { earningsText } from '../earningsText.ts';

/** Only for those about whose account something has to be said. */
export function StandingNotice() {
  const { t } = earningsText.useTexts();
  const { t: tWindow } = useTranslation('navigation');
  const { userId, navigation } = useShell();
  const standing = useLoaded(userId, earningsService.getMyFraudRiskState);
  const { riskState, decision } = standing.state === 'there' ? standing.data : { riskState: '', decision: '' };
  const state = (riskState || decision).toUpperCase();
  const isBlocked = state.startsWith('BLOCK');
  if (!isBlocked && !state.startsWith('REVIEW')) return null;
  return (
    <Notice
      tone={isBlocked ? 'danger' : 'warning'}
      icon="warning"
      action={{
        label: tWindow('nav.helpSupport.label'),
        onSelect: () => void navigation.open({ view: 'support', topic: 'report-problem' }),
      }}
    >
      {t(isBlocked ? 'standing.blocked' : 'standing.review')}
    </Notice>
  );
}
