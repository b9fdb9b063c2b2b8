import type { KitSection } from '#ui/kit/kitSection.ts';
import { Labelled } from '#ui/kit/Labelled.tsx';
import { Button, type ButtonProps } from './Button.tsx';
import { IconButton } from './IconButton.tsx';
import { UnreadButton } from './UnreadButton.tsx';

const kinds: [NonNullable<ButtonProps['kind']>, label: string][] = [
  ['primary', 'Primary'],
  ['default', 'Default'],
  ['soft', 'Soft'],
  ['quiet', 'Quiet'],
  ['danger', 'Danger'],
  ['live', 'Go live'],
];

function Buttons() {
  return (
    <div className="ui-kit-halves">
      <table className="ui-kit-states">
        <thead>
          <tr>
            <th />
            {['rest', 'hover', 'pressed', 'focus', 'disabled', 'busy'].map(state => (
              <th key={state}>{state}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {kinds.map(([kind, label]) => (
            <tr key={kind}>
              <th>{label}</th>
              {[{}, { 'data-shown': 'hover' }, { 'data-shown': 'press' }, { 'data-shown': 'focus' }].map(
                (state, at) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: the states never move
                  <td key={at}>
                    <Button kind={kind} {...state}>
                      {label}
                    </Button>
                  </td>
                ),
              )}
              <td>
                <Button kind={kind} disabled>
                  {label}
                </Button>
              </td>
              <td>
                <Button kind={kind} busy>
                  {label}
                </Button>
              </td>
            </tr>
          ))}
        </tbody>
      </table>
      <div className="ui-kit-sample">
        <Labelled label="Icon buttons">
          <IconButton icon="bell" label="Notifications" />
          <IconButton icon="bell" label="Notifications" data-shown="hover" />
          <IconButton icon="bell" label="Notifications" data-shown="press" />
          <IconButton icon="bell" label="Notifications" data-shown="focus" />
          <UnreadButton icon="chat" label="Show chat" unread />
          <IconButton icon="bell" label="Notifications" disabled />
          <IconButton icon="users" label="Members" pressed />
          <IconButton icon="microphone" label="Microphone" size="s" />
        </Labelled>
        <Labelled label="Sizes">
          <Button size="s" icon="plus">
            Small
          </Button>
          <Button icon="plus">Medium</Button>
          <Button size="l" icon="plus">
            Large
          </Button>
        </Labelled>
      </div>
    </div>
  );
}

export const section: KitSection = { title: 'Buttons', order: 100, wide: true, Sample: Buttons };
