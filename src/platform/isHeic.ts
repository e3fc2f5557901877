/** Whether a file is a photo as iPhones and many other phones take it, whatever its name says. */
export const isHeic = async (file: Blob) => /^ftyp(hei|hev|mif1|msf1)/.test(await file.slice(4, 12).text())
