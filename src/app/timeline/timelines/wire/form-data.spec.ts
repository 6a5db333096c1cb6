/*
 * Pins down how event and resource forms turn into multipart bodies, above all what becomes of
 * empty values and of fields that are left out.
 */
import { EventForm, ResourceForm } from '../../timeline.model';
import { eventFormData, resourceFormData } from './form-data';

describe('form data', () => {
  it('sends what is false, 0 or null of an event as empty text, and lists as JSON', () => {
    const form = {
      push_enabled: true,
      mail_enabled: false,
      notification_offset: 0,
      location: null,
      timelines: [3],
      files: [{ file: new Blob(['a']), name: 'plan.txt' }],
      video: null,
    };

    // Equality covers the whole body, so it also proves that a null video adds no part.
    expect(Object.fromEntries(eventFormData(form as unknown as EventForm))).toEqual({
      push_enabled: 'true',
      mail_enabled: '',
      notification_offset: '',
      location: '',
      timelines: '[3]',
      files: expect.objectContaining({ name: 'plan.txt' }) as File,
    });
  });

  // FormData.get gives null for a part that is absent, so null travels as the text "null" while
  // undefined sends nothing.
  it.each([
    [null, 'null'],
    [undefined, null],
  ])('sends the series %s as %s', (series, part) => {
    expect(eventFormData({ series } as EventForm).get('series')).toBe(part);
  });

  it('leaves out what the server does not take of a resource', () => {
    const form = { images: [], permission_channel: null, push_setting: 'always' };
    // `images` has to be a list here, because the conversion loops over it without a check.
    const body = resourceFormData(form as unknown as ResourceForm);

    expect([body.get('permission_channel'), body.get('push_setting')]).toEqual(['', null]);
  });
});
