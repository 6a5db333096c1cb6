/*
 * Turns the forms of events and resources into multipart bodies. Both go through one conversion
 * that picks the encoding by field name and then by value; an event's series and video bypass it,
 * and a resource is first cut down to a fixed list of fields.
 */
import { EventForm, NamedFile, ResourceForm } from '../../timeline.model';

const RESOURCE_FIELDS: readonly (keyof ResourceForm)[] = [
  'images',
  'images_ordering',
  'images_ordering_existing',
  'images_remove',
  'description',
  'name',
  'color',
  'permission_option',
  'permission_channel',
  'datetime_availabilities',
  'weekly_availabilities',
];

export function eventFormData({ series, video, ...fields }: EventForm): FormData {
  const body = toFormData(Object.entries(fields));
  if (series !== undefined) {
    // Null must pass as JSON "null", which the general conversion would turn into empty text.
    body.append('series', JSON.stringify(series));
  }
  if (video) {
    body.append('video', video, video.name);
  }
  return body;
}

export function resourceFormData(form: ResourceForm): FormData {
  // A listed field that the form lacks is still sent, as empty text.
  return toFormData(RESOURCE_FIELDS.map((field) => [field, form[field]]));
}

function toFormData(fields: readonly (readonly [string, unknown])[]): FormData {
  const body = new FormData();
  for (const [field, value] of fields) {
    if (field === 'images' || field === 'files') {
      // One part per file under the same name; an empty list sends none, unlike other lists, which
      // send "[]".
      (value as readonly NamedFile[]).forEach(({ file, name }) => body.append(field, file, name));
    } else if (Array.isArray(value)) {
      body.append(field, JSON.stringify(value));
    } else {
      // The server takes an empty text for false, 0 and null.
      body.append(field, String((value as string | number | boolean | null) || ''));
    }
  }
  return body;
}
