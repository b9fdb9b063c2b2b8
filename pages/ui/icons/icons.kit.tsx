import { keysOf } from '#core/values/keysOf.ts';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { drawings } from './drawings.ts';
import { Icon } from './Icon.tsx';
import './icons.kit.css';

const names = keysOf(drawings);

export const section: KitSection = {
  title: 'Icons',
  order: 900,
  wide: true,
  Sample: () => (
    <ul className="ui-kit-icons">
      {names.map(name => (
        <li key={name}>
          <Icon name={name} size="xs" />
          <Icon name={name} />
          <Icon name={name} filled />
          {name}
        </li>
      ))}
    </ul>
  ),
};
