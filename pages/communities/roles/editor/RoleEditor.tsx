import { useId } from 'react';
import { explainCode } from '#i18n/translation/explainCode.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { MoveButtons } from '#ui/lists/MoveButtons.tsx';
import type { CommunityRoleRecord } from '../../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { isOwnerRole } from '../../rules/memberRoles.ts';
import { roleDisplayName } from '../../rules/roleDisplayName.ts';
import { canDeleteRole } from '../../rules/roleHierarchy.ts';
import { RoleMark } from '../look/RoleMark.tsx';
import { describeRoleIcons, findRoleIcon } from '../look/roleLook.ts';
import { type RoleDraft, validateRoleDraft } from '../roleDraft.ts';
import { roleManagementCopy } from '../roleManagementCopy.ts';
import { RoleFields } from './RoleFields.tsx';
import { RolePermissions } from './RolePermissions.tsx';
import { getHighestLevel, type RoleEdits } from './roleEdits.ts';

export interface RoleNotice {
  readonly text: string;
  readonly isError?: true;
}

interface RoleEditorProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  /** Missing while a new role is drafted. */
  role: CommunityRoleRecord | undefined;
  draft: RoleDraft;
  isUnsaved: boolean;
  isEditable: boolean;
  isBusy: boolean;
  /** What came of the last change. */
  notice: RoleNotice | undefined;
  onEdit(edits: RoleEdits): void;
  onSave(): void;
  onDuplicate(): void;
  onDelete(): void;
  /** Missing where the role can't go further. */
  onMoveUp: (() => void) | undefined;
  onMoveDown: (() => void) | undefined;
}

export function RoleEditor(props: RoleEditorProps) {
  const { community, access, role, draft, isUnsaved, isEditable, isBusy, notice, onEdit } = props;
  const { kind } = community;
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tMessaging } = useTranslation('messaging');
  const copy = roleManagementCopy(locale);
  const form = useId();
  const icon = findRoleIcon(draft.icon).value;
  const iconLabel = describeRoleIcons(t, tMessaging, copy).find(({ value }) => value === icon)!.label;
  const refusal = isEditable ? validateRoleDraft(kind, access, draft, role?.systemKey)?.error.code : undefined;
  const reason = refusal && explainCode(refusal, locale, 'roleRefusal');
  const message = notice ?? (reason ? { text: reason, isError: true } : undefined);
  const about = isEditable ? copy.roleSaveRule : copy.roleReadOnly;
  const canDelete = role && canDeleteRole(access, community, role);
  return (
    <section className="communities-role-editor" aria-label={role ? copy.roleEditor : copy.createRole}>
      <header>
        <RoleMark role={draft} size="l" label={t('roles.iconLabel', { icon: iconLabel })} />
        <div>
          <h3>{role ? roleDisplayName(role, tMessaging) : copy.createRole}</h3>
          <p>{role && isOwnerRole(role) ? tCommon('communityDeletion.ownerOnly') : about}</p>
        </div>
        {role && (
          <>
            <MoveButtons
              up={copy.moveUp}
              down={copy.moveDown}
              canUp={props.onMoveUp !== undefined}
              canDown={props.onMoveDown !== undefined}
              onMove={direction => (direction === 'up' ? props.onMoveUp : props.onMoveDown)?.()}
            />
            <IconButton
              size="s"
              icon="copy"
              label={copy.duplicate}
              disabled={!isEditable}
              onClick={props.onDuplicate}
            />
            <IconButton
              size="s"
              icon="trash"
              label={tCommon('action.delete')}
              disabled={!canDelete}
              {...(!canDelete && { 'data-tooltip': explainCode('ROLE_DELETE_FORBIDDEN', locale, 'roleRefusal') })}
              onClick={props.onDelete}
            />
          </>
        )}
      </header>
      <Form
        id={form}
        onSubmit={event => {
          event.preventDefault();
          if (isEditable && !refusal) props.onSave();
        }}
      >
        <RoleFields
          draft={draft}
          role={role}
          highestLevel={getHighestLevel(access)}
          isEditable={isEditable}
          refusal={refusal}
          onChange={onEdit}
        />
        <RolePermissions
          kind={kind}
          access={access}
          capabilities={draft.capabilities}
          grantsAll={role !== undefined && isOwnerRole(role)}
          isEditable={isEditable}
          onToggle={(key, isGranted) => onEdit({ granted: { [key]: isGranted } })}
        />
      </Form>
      {(isEditable || notice) && (
        <SaveBar
          tone={message?.isError ? 'danger' : message && 'success'}
          message={message?.text ?? (isUnsaved && tCommon('communitySettings.unsaved'))}
        >
          {isEditable && (
            <Button type="submit" form={form} kind="primary" busy={isBusy} disabled={refusal !== undefined}>
              {isBusy ? tCommon('status.saving') : role ? tCommon('action.save') : copy.createRole}
            </Button>
          )}
        </SaveBar>
      )}
    </section>
  );
}
