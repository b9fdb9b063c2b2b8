import { Toast } from '@base-ui/react/toast';
import { useEffect } from 'react';
import type { Store } from '#core/state/store.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { useFullScreenPart } from '#ui/surroundings/useFullScreenPart.ts';
import type { PushedToast, ToastTone } from '../ToastRegion.tsx';
import '../ToastRegion.css';

const icons: Record<ToastTone, IconName> = { info: 'info', success: 'checkCircle', error: 'warning' };

/** Shows what has been pushed and takes it from the store. */
export const ToastStack = ({ pushed }: { pushed: Store<readonly PushedToast[]> }) => (
  <Toast.Provider timeout={2600} limit={3}>
    <ToastList pushed={pushed} />
  </Toast.Provider>
);

function ToastList({ pushed }: { pushed: Store<readonly PushedToast[]> }) {
  const texts = useUiTexts();
  const { toasts, add, close } = Toast.useToastManager();
  // Nothing beside it is seen then.
  const fullScreen = useFullScreenPart();
  useEffect(() => {
    function show({ text, tone, detail, action }: PushedToast) {
      if (action?.until?.aborted) return;
      const id = add({
        title: text,
        description: detail,
        type: tone,
        priority: tone === 'error' ? 'high' : 'low',
        // The same words again only stay longer.
        ...(!action && { id: `${tone} ${text} ${detail}` }),
        ...(action && {
          timeout: 0,
          onClose: () => action.until?.aborted || action.onClose?.(),
          actionProps: {
            children: action.label,
            onClick() {
              close(id);
              action.onSelect();
            },
          },
        }),
      });
      action?.until?.addEventListener('abort', () => close(id));
    }
    function showAll() {
      const waiting = pushed.getSnapshot();
      if (!waiting.length) return;
      pushed.set([]);
      waiting.forEach(show);
    }
    showAll();
    return pushed.subscribe(showAll);
  }, [pushed, add, close]);
  return (
    <Toast.Portal container={fullScreen ?? undefined}>
      <Toast.Viewport className="ui-toast-region" aria-label={texts.toasts}>
        {toasts.map(toast => {
          const tone = toast.type as ToastTone;
          return (
            <Toast.Root key={toast.id} toast={toast} className="ui-toast" data-tone={tone}>
              <Icon name={icons[tone]} filled />
              <div>
                <Toast.Title render={<p />} />
                <Toast.Description render={<small />} />
                <Toast.Action render={<Button size="s" />} />
              </div>
              <Toast.Close render={<IconButton icon="close" label={texts.close} size="s" />} />
            </Toast.Root>
          );
        })}
      </Toast.Viewport>
    </Toast.Portal>
  );
}
