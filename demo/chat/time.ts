/** The one form of all times of the chats; in it, their order is that of the texts. */
export function formatTime(time: number): string {
  return new Date(time).toISOString().replace('Z', '+00:00');
}
