import type { KitSection } from '#ui/kit/kitSection.ts';
import './tokens.kit.css';

const roles = [
  ['Ground', 'Panel', 'Page', 'Well', 'Line', 'Ink', 'Ink 2', 'Ink 3', 'Accent', 'Accent soft', 'Ember', 'Ember soft'],
  ['Danger', 'Success', 'Warning', 'Info', 'Rose', 'Stage'],
].flat();

const Colours = () => (
  <ul className="ui-kit-colours">
    {roles.map(role => {
      const token = role.toLowerCase().replace(' ', '-');
      return (
        <li key={role}>
          <i style={{ background: `var(--${token})` }} />
          <b>{role}</b>
          {token}
        </li>
      );
    })}
  </ul>
);

export const section: KitSection = { title: 'Colour roles', order: 400, Sample: Colours };
