import { cutText } from '#core/values/cutText.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { nameFiles } from '../text/nameFiles.ts';

/** Messages move up while others write: it may not be the one that was aimed at. */
export const excerptOf = (text: string): string => cutText(nameFiles(createTranslator('messaging'), text), 200);

export const askToDeleteMessage = (shell: Pick<Shell, 'dialogs'>, text: string): Promise<boolean> =>
  askToConfirm(shell, {
    title: systemText('context.deleteMessage'),
    body: (
      <>
        {text && (
          <p dir="auto">
            <b>{excerptOf(text)}</b>
          </p>
        )}
        {systemText('message.deleteConfirm')}
      </>
    ),
    verb: systemText('action.delete'),
    tone: 'danger',
  });
