import { useEffect, useRef } from 'react';
import { cutText } from '#core/values/cutText.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { begunEdits } from '../../list/begunEdits.ts';

/** Gives people back the correction of what has just been deleted: its field goes with it. */
export function useReturnedEdits(said: readonly { readonly id: string; readonly body: string }[]): void {
  const begun = useShell().use(begunEdits);
  const last = useRef(said);
  useEffect(() => {
    const gone = last.current.filter(({ id }) => !said.some(one => one.id === id));
    last.current = said;
    const t = createTranslator('messaging');
    for (const { id, body } of gone) {
      const edit = begun.get(id);
      if (edit?.before !== body) continue;
      const copy = () => void copyWithNotice(edit.text, t('message.copied'));
      const action = { label: t('messageAction.copyTitle'), onSelect: copy };
      pushToast(t('channel.deletedShort'), 'info', cutText(edit.text, 200), action);
    }
  }, [said, begun]);
}
