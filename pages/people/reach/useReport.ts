import type { SettingsTextKey } from '#core/settings/settingsI18n.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** Tells the person whether the server has taken a change. Answers what holds now, or nothing if it was refused. */
export function useReport() {
  const { t } = useSettingsTranslation();
  return async <Data>(change: Promise<ServiceResult<Data>>, done: SettingsTextKey): Promise<Data | undefined> => {
    const answer = await change;
    if (!answer.ok) {
      pushFailure(answer.error, undefined, t('persistence.accountRefusal'));
      return undefined;
    }
    pushToast(t(done), 'success');
    return answer.data;
  };
}
