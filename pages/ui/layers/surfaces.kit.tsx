import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import './Popup.css';
import './Menu.css';
import './Dialog.css';
import './Tooltip.css';
import './ToastRegion.css';

/** Still pictures of what otherwise needs a press: the same classes without the behaviour. */
const Surfaces = () => (
  <div className="ui-kit-surfaces">
    <div className="ui-popup ui-menu">
      <span className="ui-menu-item" data-highlighted>
        <Icon name="reply" size={18} />
        <span>Reply</span>
      </span>
      <span className="ui-menu-item">
        <Icon name="bookmark" size={18} />
        <span>Save</span>
        <kbd>S</kbd>
      </span>
      <span className="ui-menu-item">
        <Icon name="copy" size={18} />
        <span>Copy text</span>
        <kbd>Ctrl + C</kbd>
      </span>
      <span className="ui-menu-item" data-disabled>
        <Icon name="edit" size={18} />
        <span>Edit</span>
      </span>
      <span className="ui-menu-line" />
      <span className="ui-menu-item" data-tone="danger">
        <Icon name="trash" size={18} />
        <span>Delete message</span>
      </span>
    </div>
    <span className="ui-tooltip">Search this channel</span>
    <div className="ui-dialog">
      <h2>Delete this message?</h2>
      <p className="ui-dialog-body">It disappears for everybody in #build-log.</p>
      <footer>
        <Button data-shown="focus">Cancel</Button>
        <Button kind="danger">Delete</Button>
      </footer>
    </div>
    <div className="ui-toast" data-tone="success">
      <Icon name="checkCircle" filled />
      <div>
        <p>Message text copied.</p>
      </div>
    </div>
    <div className="ui-toast" data-tone="error">
      <Icon name="warning" filled />
      <div>
        <p>The file is too large.</p>
        <small>Choose one below 50 MB.</small>
      </div>
    </div>
  </div>
);

export const section: KitSection = { title: 'Menu, tooltip, dialog, toast', order: 445, Sample: Surfaces };
