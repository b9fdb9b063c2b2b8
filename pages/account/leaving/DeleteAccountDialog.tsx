import { communityStore } from '#communities/joined/communityStore.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { PasswordCheckField } from '../auth/PasswordCheckField.tsx';
import { usePasswordCheck } from '../auth/usePasswordCheck.ts';
import { accountDeletionService } from './accountDeletionService.ts';

/** Says what ends and when, names what has to be handed over first, and asks for the password. */
export function DeleteAccountDialog({ onRefused, onClose }: DialogProps & { onRefused: () => void }) {
  const { t, locale } = useSettingsTranslation();
  const { t: tAccount } = useTranslation('account');
  const { use, userId } = useShell();
  const service = use(accountDeletionService);
  const isPasswordEnough = useStoreValue(service, known => known?.isPasswordEnough ?? false);
  const check = usePasswordCheck(tAccount('sessions.wrongPassword'));
  const owned = useStoreValue(use(communityStore), all =>
    all.filter(({ ownerId }) => ownerId === userId).map(({ name }) => name),
  );
  const names = new Intl.ListFormat(getUiLanguageTag(locale), { type: 'conjunction' }).format(owned);

  async function submit() {
    if (isPasswordEnough && !(await check.check())) return undefined;
    const answer = await (isPasswordEnough ? service.confirmWithRecentAuth() : service.requestDeletion());
    // Only its answer may have got lost.
    if (!answer.ok) onRefused();
    return answer;
  }

  return (
    <FormDialog
      title={t('deletion.title')}
      description={t(isPasswordEnough ? 'deletion.body' : 'deletion.bodyMail')}
      verb={t('account.delete')}
      kind="danger"
      isComplete={owned.length === 0 && (!isPasswordEnough || check.password.length > 0)}
      onSubmit={submit}
      onClose={onClose}
    >
      {owned.length > 0 ? (
        <Notice tone="warning" icon="warning">
          {t('deletion.owned', { names })}
        </Notice>
      ) : (
        isPasswordEnough && (
          <PasswordCheckField
            check={check}
            label={tAccount('sessions.password')}
            hint={tAccount('sessions.passwordIntro')}
            autoComplete="current-password"
            data-dialog-initial-focus
          />
        )
      )}
    </FormDialog>
  );
}
