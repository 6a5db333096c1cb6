import { FormFieldContentType, FormFieldValues } from '../form-field.model';

/** The settings with which a new field of each kind begins. */
export const NEW_VALUES = {
  formtext: { max_length: 0 },
  formnumber: { max_value: 0, is_float: false },
  formrating: { label: '', answer_max_value: null },
  formdate: { is_until_enabled: false },
  formtime: { is_until_enabled: false },
  formdatetime: { is_until_enabled: false },
  formemail: {},
  formsignature: null,
  formupload: { is_images: true, is_files: true },
  formmultiplechoice: { is_multi_selectable: false, options: [{ content: '' }] },
  forminfo: {
    content: '',
    images: [],
    images_new: [],
    images_remove: [],
    attachments: [],
    attachments_new: [],
    attachments_remove: [],
  },
} as const satisfies Record<FormFieldContentType, FormFieldValues | null>;
